/*
 * Provides the form for a new note or request, with an optional attachment. Saving goes through
 * two steps: the chosen file is stored first, then the note is created with the address this gave.
 * `RefusedNote` opens the same form again with the values of a note that was refused. `uploading`
 * covers only the first step, `saving` the whole, and the buttons and the sheet depend on both.
 */
import { z } from 'zod'
import type { EmployeeNote } from '@/features/employees'
import { useRecordWrites } from '@/lib/records'
import { AttachmentField, useAttachment } from '@/ui/fields/attachment-field'
import { BottomSheet } from '@/ui/sheets/bottom-sheet'
import { Button } from '@/ui/button'
import { entriesOf, labelIn, useEntry } from '@/ui/forms/entries'
import { FormFields, FormScope, useRecordForm } from '@/ui/forms/use-record-form'
import { type NewRecordFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import { requiredText } from '@/ui/forms/value-kinds'
import { Segments } from '@/ui/segments'
import { ownNoteKind, uploadRequestAttachment } from './own-notes'

/**
 * Title and body share one message, which names both fields, so it fits whichever is empty.
 */
const filled = requiredText('الرجاء ملء العنوان والمحتوى')
const schema = z.object({ type: z.string(), title: filled, body: filled })
/**
 * A new note starts as `note`, although the request comes first among the segments.
 */
const empty = { type: 'note', title: '', body: '' }

/**
 * Typed by `empty`, so a field name that the form does not have fails to compile.
 */
const { TextEntry } = entriesOf<typeof empty>()

/**
 * `ReopenRefused` supplies all props of the modal, including the earlier values as `prefill`.
 */
export const RefusedNote = () => (
  <ReopenRefused kind={ownNoteKind}>{(form) => <NewNoteModal {...form} />}</ReopenRefused>
)

/** Closing it keeps what was typed. A new `key` empties it. */
export function NewNoteModal({ visible, prefill, ...callbacks }: NewRecordFormProps<EmployeeNote>) {
  // Starts from the attachment of a refused note, if there is one, so it need not be chosen again.
  const { field, uploading, store } = useAttachment(
    prefill?.attachment_url,
    uploadRequestAttachment,
  )
  const { create } = useRecordWrites(ownNoteKind)

  // The order matters, because the note carries the address of the stored file. If storing fails,
  // nothing is created and the error goes back to the form, so no note is sent without the
  // attachment its sender chose.
  const save = async (note: typeof empty) => {
    // The general message for a failed sending is passed along, so the upload has the same wording
    // to use as the note itself.
    const { url, error } = await store(ownNoteKind.fallbacks.save)
    return error === null ? create({ ...note, attachment_url: url }) : { error }
  }
  // The callbacks come last and include `onClose` and `onSaved`, which the form receives in
  // addition to the sheet.
  const form = useRecordForm({ schema, empty, prefill, save, invalidTitle: 'خطأ', ...callbacks })
  const { saving } = form

  return (
    <FormScope form={form}>
      <BottomSheet
        visible={visible}
        onClose={callbacks.onClose}
        // It may close during a long upload, because the note is sent afterwards all the same.
        canClose={!saving || uploading}
        title="إضافة طلب أو ملاحظة"
        footer={
          <>
            <Button
              label={uploading ? 'جار رفع الملف...' : saving ? 'جار الإرسال...' : 'إرسال'}
              disabled={saving}
              onPress={form.submit}
            />
            <Button label="إلغاء" variant="ghost" disabled={saving} onPress={callbacks.onClose} />
          </>
        }
      >
        <FormFields saving={saving} gap={16}>
          <TypeEntry />
          <TextEntry name="title" label="العنوان" placeholder="العنوان..." />
          <TextEntry
            name="body"
            label="المحتوى"
            placeholder="اكتب ملاحظتك أو طلبك هنا..."
            multiline
          />
          <AttachmentField {...field} disabled={saving} />
        </FormFields>
      </BottomSheet>
    </FormScope>
  )
}

/**
 * The values are the same as those of the chips that filter the list of notes.
 */
const types = [
  { value: 'request', label: 'طلب', icon: 'send' },
  { value: 'note', label: 'ملاحظة', icon: 'file-text' },
] as const

/**
 * Ties the segments to the form's `type` field. `labelIn(types)` gives the form access to the
 * labels, since the stored value is only a key.
 */
function TypeEntry() {
  const { value, onChange } = useEntry('type', 'النوع', labelIn(types))
  return <Segments value={value} onChange={onChange} options={types} />
}
