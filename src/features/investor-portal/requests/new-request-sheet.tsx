/*
 * Collects a new request, uploads its attachment and then creates the record. The form holds plain
 * strings, and the schema turns them into what is sent when the form is submitted. The same sheet
 * also reopens a refused request, with its values and attachment filled in from `prefill`. The
 * farm entry sits inside the form's scope and corrects its own value if the farm is no longer on
 * offer.
 */
import { useEffect } from 'react'
import { useFormContext, useWatch } from 'react-hook-form'
import { z } from 'zod'
import { isPast } from '@/lib/dates'
import { useRecordWrites } from '@/lib/records'
import { AttachmentField, useAttachment } from '@/ui/fields/attachment-field'
import { BottomSheet } from '@/ui/sheets/bottom-sheet'
import { Button } from '@/ui/button'
import { confirmWrite } from '@/ui/sheets/confirm-write'
import { entriesOf } from '@/ui/forms/entries'
import { FormFields, FormScope, useRecordForm } from '@/ui/forms/use-record-form'
import { type NewRecordFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import { emptyValues, requiredText } from '@/ui/forms/value-kinds'
import { ownRequestKind, uploadAttachment, useOwnFarmChoices } from './own-requests'
import { type InvestorRequest, OFFERED_REQUEST_TYPES, REQUEST_TYPE_LABELS } from './request'

/**
 * Asked by both the schema and the sheet, so a day is sent only for a type that shows the entry
 * for it.
 */
const takesDay = (type: string) => type === 'field_visit' || type === 'service_request'

/**
 * Kept apart from `schema` because the empty values are made from these plain fields, before any
 * transform.
 */
const fields = z.object({
  request_type: z.string(),
  farm_id: z.string(),
  notes: requiredText('يرجى كتابة تفاصيل طلبك'),
  preferred_date: z.string(),
})
/**
 * The transform runs before the check. If a day is picked for a visit and the type is then changed
 * to one without a day, the hidden value becomes null, so it is neither sent nor refused as past.
 * An empty farm becomes undefined, which means the request is about no farm.
 */
const schema = fields
  .transform(({ farm_id, preferred_date, ...request }) => ({
    ...request,
    preferred_date: (takesDay(request.request_type) && preferred_date) || null,
    farm_id: farm_id || undefined,
  }))
  .refine(({ preferred_date }) => !isPast(preferred_date), {
    path: ['preferred_date'],
    message: 'اختر اليوم أو يوماً بعده',
  })
const empty = emptyValues(fields, { request_type: 'field_visit' })

const { ChipEntry, SelectEntry, TextEntry, DateEntry } = entriesOf<typeof empty>()

/**
 * The `!` relies on a label for each offered type; add one in `REQUEST_TYPE_LABELS` whenever a
 * type is added.
 */
const typeOptions = OFFERED_REQUEST_TYPES.map((value) => ({
  value,
  ...REQUEST_TYPE_LABELS[value]!,
}))

export const RefusedRequest = () => (
  <ReopenRefused kind={ownRequestKind}>{(form) => <NewRequestSheet {...form} />}</ReopenRefused>
)

/** Keeps what was typed when it is closed; another `key` empties it. */
export function NewRequestSheet({
  visible,
  prefill,
  onClose,
  onSaved,
}: NewRecordFormProps<InvestorRequest>) {
  const attachment = useAttachment(prefill?.attachment_url, uploadAttachment)
  const { create } = useRecordWrites(ownRequestKind)
  const form = useRecordForm({
    schema,
    empty,
    prefill,
    // The file goes first, since the record needs its address. If storing it fails, the error is
    // returned and no request is created, so the form can be sent again.
    save: async (request) => {
      const { url, error } = await attachment.store(ownRequestKind.fallbacks.save)
      return error === null ? create({ ...request, attachment_url: url }) : { error }
    },
    failureTitle: 'خطأ في الإرسال',
    onClose,
    // The parent hears of the save before the message is shown; on the requests screen this is
    // what changes the `key`.
    onSaved: (answer) => {
      onSaved?.()
      const done = 'تم إرسال طلبك بنجاح. ستصلك إشعارات عند متابعة الطلب.'
      confirmWrite(answer, done, 'تم الإرسال')
    },
  })
  // `control` is passed by hand because this component renders `FormScope` and so stands outside
  // it. `FarmEntry` stands inside and needs none.
  const [type, notes] = useWatch({ control: form.fields.control, name: ['request_type', 'notes'] })

  // Notes of spaces alone keep the button disabled, as does a form whose fields are not ready.
  return (
    <FormScope form={form}>
      <BottomSheet
        visible={visible}
        onClose={onClose}
        // A file may take long. The request is sent after it, even if the sheet is closed by then.
        canClose={!form.saving || attachment.uploading}
        title="تقديم طلب جديد"
        footer={
          <Button
            label="إرسال الطلب"
            loading={form.saving}
            disabled={!notes.trim() || !form.fieldsReady}
            onPress={form.submit}
          />
        }
      >
        <FormFields saving={form.saving} gap={16}>
          <ChipEntry name="request_type" label="نوع الطلب" options={typeOptions} keepsChoice />
          <FarmEntry />
          <TextEntry
            name="notes"
            label="التفاصيل والملاحظات"
            placeholder="أدخل تفاصيل طلبك..."
            required
            multiline
          />
          {takesDay(type) ? (
            <DateEntry name="preferred_date" label="التاريخ المفضل (اختياري)" />
          ) : null}
          <AttachmentField {...attachment.field} disabled={form.saving} withPreview />
        </FormFields>
      </BottomSheet>
    </FormScope>
  )
}

function FarmEntry() {
  const farms = useOwnFarmChoices()
  const { setValue } = useFormContext<typeof empty>()
  const chosen = useWatch<typeof empty, 'farm_id'>({ name: 'farm_id' })
  // While the farms load, or after a failure, the options may be empty and a valid choice would
  // look gone. Only a finished read may clear it.
  const isKnown = !farms.loading && !farms.failure
  const isGone = isKnown && !!chosen && !farms.options.some(({ value }) => value === chosen)
  useEffect(() => {
    // A refused request may name a farm that is no longer the person's.
    if (isGone) setValue('farm_id', '')
  }, [isGone, setValue])
  // Someone with no farms gets no entry at all. While loading or after a failure it stays, so that
  // it can show that state.
  if (farms.options.length === 0 && !farms.loading && !farms.failure) return null
  return (
    <SelectEntry name="farm_id" label="المزرعة (اختياري)" placeholder="عام" none="عام" {...farms} />
  )
}
