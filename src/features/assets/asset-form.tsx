/*
 * Holds the form that adds or edits an asset, and the one that reopens a refused entry.
 * `RecordForm` takes the schema and calls `save`: a new asset goes out as one create, with the
 * user's branch, while an edit sends only the changed fields through `useAssetChange`. That hook
 * separates the holder from the other fields, because a change of holder must also reach the
 * custody log.
 */
import { useWatch } from 'react-hook-form'
import { z } from 'zod'
import { EmployeePicker } from '@/features/equipment'
import { useFarmChoices } from '@/lib/choices'
import { today } from '@/lib/dates'
import { optionsOf } from '@/lib/labels'
import type { OnlyChanges } from '@/lib/own-changes'
import { useRecordWrites } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { CURRENCY_LABEL } from '@/lib/currencies'
import { CodeEntry } from '@/ui/forms/code-entry'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { type Saved } from '@/ui/forms/use-record-form'
import { type NewRecordFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import {
  amountNumber,
  emptyValues,
  optionalText,
  plainText,
  requiredText,
  withoutEmpty,
} from '@/ui/forms/value-kinds'
import { statusOptions } from '@/ui/status-badge'
import {
  type Asset,
  ASSET_STATUS_CONFIG,
  ASSET_TYPE_LABELS,
  assetKind,
  custodyKind,
  investorHint,
} from './asset'

/**
 * Code and name share one rule, so leaving out either gives the same message, which names both.
 */
const codeOrName = requiredText('يرجى ملء رمز الأصل والاسم')
/**
 * `asset_type` and `status` accept any string, so an asset whose value is not in the label tables
 * can still be saved.
 */
const schema = z.object({
  asset_type: z.string(),
  asset_code: codeOrName,
  name: codeOrName,
  model: plainText,
  serial_number: plainText,
  current_location: plainText,
  price: amountNumber,
  farm_id: optionalText,
  assigned_to: optionalText,
  status: z.string(),
  notes: plainText,
})

/** The fields that are sent as null when they are empty. */
const UNSET = { price: null, farm_id: null, assigned_to: null }

/**
 * A new asset starts as an available tractor.
 */
const empty = emptyValues(schema, { asset_type: 'tractor', status: 'available' })
const { TextEntry, AmountEntry, ChipEntry, SelectEntry } = entriesOf<typeof empty>()

/**
 * Shared by the plain entry for editing and the code entry for adding, so both fill the same
 * field.
 */
const code = { name: 'asset_code', label: 'رمز الأصل', placeholder: 'مثال: TRK-001' } as const

/** A new holder is saved as a hand-over, because otherwise the custody history would lack it. */
function useAssetChange({ id = '', assigned_date }: Partial<Asset> = {}) {
  // Hooks must run on each render, so this one also runs when an asset is being added. The id is
  // then empty, and the returned function is not called.
  const { update } = useRecordWrites(assetKind)
  const custody = custodyKind(id)
  const { create: handOver } = useRecordWrites(custody)
  return async ({ assigned_to, ...others }: OnlyChanges<Partial<z.output<typeof schema>>>) => {
    // The other fields go first: if they are refused, the asset is not handed over either.
    const changed: Saved =
      Object.keys(others).length > 0 ? await update(id, others) : { data: null, error: null }
    // Undefined means that the holder was not changed, so the work ends here. Null means that the
    // holder was removed, and that goes on to the hand-over.
    if (changed.error !== null || assigned_to === undefined) return changed
    // Never before the last hand-over, because the newest date decides who has the asset.
    const transfer_date = assigned_date && assigned_date > today() ? assigned_date : today()
    // A removed holder is logged as an empty `to_employee`. For the date, if the last hand-over is
    // dated 2025-03-10 and today is 2025-03-05, the entry gets 2025-03-10.
    const entry = { to_employee: assigned_to ?? '', transfer_date, location: '', notes: '' }
    // Not awaited yet, so that the removal below is issued right after it and can name the custody
    // path in `follows`.
    const handOverRun = handOver(entry)
    // Some servers keep the former holder after a return, so empty the field too.
    const removal = assigned_to ? null : update(id, { assigned_to }, { follows: custody.path })
    const handedOver = await handOverRun
    // False if the hand-over failed, null if there is a new holder, otherwise the result of the
    // removal.
    const removed = handedOver.error === null && (await removal)
    // A failed removal is reported even though the hand-over succeeded. In the other cases the
    // hand-over's own result counts.
    return removed && removed.error !== null ? removed : handedOver
  }
}

export function AssetForm({
  asset,
  ...form
}: NewRecordFormProps<Asset> & { asset?: Asset | null }) {
  const { create } = useRecordWrites(assetKind)
  const change = useAssetChange(asset ?? undefined)
  // Sent only with a new asset; an edit leaves the branch alone.
  const branch_id = useAuth().profile?.branch_id ?? ''
  // In a create, the order of the spreads matters: the nulls of `UNSET` come first and filled
  // values replace them, so a price of 50 is sent as 50 and a blank one as null.
  return (
    <RecordForm
      {...form}
      title={asset ? 'تعديل أصل' : 'إضافة أصل'}
      saveLabel="حفظ"
      invalidTitle="خطأ"
      schema={schema}
      empty={empty}
      record={asset}
      shared={asset}
      save={(values, changes) =>
        asset ? change(changes) : create({ ...UNSET, ...withoutEmpty(values), branch_id })
      }
    >
      <ChipEntry
        name="asset_type"
        label="نوع الأصل"
        options={optionsOf(ASSET_TYPE_LABELS)}
        required
        keepsChoice
      />
      {asset ? (
        <TextEntry {...code} required />
      ) : (
        <CodeEntry {...code} path="/assets/equipment/next-code" />
      )}
      <TextEntry name="name" label="الاسم" placeholder="اسم الأصل" required />
      <TextEntry name="model" label="الموديل" placeholder="موديل / ماركة" />
      <TextEntry name="serial_number" label="الرقم التسلسلي" placeholder="S/N" />
      <TextEntry name="current_location" label="الموقع الحالي" placeholder="الموقع" />
      <AmountEntry
        name="price"
        label={`السعر / التكلفة (${CURRENCY_LABEL}) - اختياري`}
        placeholder="0.00"
      />
      <LinkEntries asset={asset ?? form.prefill} />
      <ChipEntry
        name="status"
        label="الحالة"
        options={statusOptions(ASSET_STATUS_CONFIG)}
        keepsChoice
      />
      <AssetNotes />
    </RecordForm>
  )
}

function AssetNotes() {
  // Watches the unsaved choice, so the hint appears as soon as a farm is picked. It needs the
  // form's context, so this must stay inside `RecordForm`.
  const hint = investorHint(useWatch({ name: 'farm_id' }))
  return <TextEntry name="notes" label="ملاحظات" hint={hint} placeholder="ملاحظات" multiline />
}

function LinkEntries({ asset = {} }: { asset?: Partial<Asset> }) {
  const { farm_id, farms, assigned_to, assigned_to_name } = asset
  // The current farm and employee are labelled from the asset itself, not from the loaded choices,
  // with a general word if the name is missing.
  return (
    <>
      <SelectEntry
        name="farm_id"
        label="المزرعة المرتبطة (اختياري)"
        {...useFarmChoices()}
        current={farm_id ? { value: farm_id, label: farms?.name ?? 'مزرعة' } : null}
        title="اختر المزرعة"
        placeholder="بدون مزرعة"
        none="بدون مزرعة (إزالة الربط)"
      />
      <EmployeePicker
        name="assigned_to"
        label="الموظف المسؤول (اختياري)"
        current={assigned_to ? { value: assigned_to, label: assigned_to_name ?? 'موظف' } : null}
        placeholder="بدون موظف مسؤول"
      />
    </>
  )
}

/**
 * No asset is passed, so saving a reopened entry takes the create path.
 */
export const RefusedAsset = () => (
  <ReopenRefused kind={assetKind}>{(form) => <AssetForm {...form} />}</ReopenRefused>
)
