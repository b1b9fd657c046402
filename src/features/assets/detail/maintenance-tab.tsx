/*
 * Shows an asset's maintenance log and, for those who may edit or report, a form that adds an
 * entry to it. Stored entries are renamed to the fields of the shared log list before they are
 * shown. New entries take the other direction: the schema checks them under their stored names and
 * hands them to the create function of this asset's log.
 */
import { z } from 'zod'
import { MaintenanceLogList } from '@/features/equipment'
import { amountOf } from '@/lib/amount'
import { useRecordWrites } from '@/lib/records'
import { CURRENCY_LABEL } from '@/lib/currencies'
import { FoldedForm } from '@/ui/forms/card-form'
import { entriesOf } from '@/ui/forms/entries'
import { amountText, emptyValues, requiredText } from '@/ui/forms/value-kinds'
import { type Asset, type AssetLogs, assetMaintenanceKind, investorHint } from '../asset'
import { useAssetRights } from '../use-asset-rights'

/**
 * One message serves both required fields, so it names the date and the type together.
 */
const requiredEntry = requiredText('يرجى ملء التاريخ ونوع الصيانة')
/**
 * An amount left blank is turned into an empty string, so `cost` is present in the saved values
 * either way. The description and the next date are optional.
 */
const schema = z.object({
  maintenance_date: requiredEntry,
  maintenance_type: requiredEntry,
  description: z.string().trim(),
  cost: amountText.transform((cost) => cost ?? ''),
  next_maintenance: z.string(),
})
const empty = emptyValues(schema)
const { TextEntry, AmountEntry, DateEntry } = entriesOf<typeof empty>()

type MaintenanceTabProps = { asset: Asset; log: AssetLogs['maintenance'] }

export function MaintenanceTab({ asset, log }: MaintenanceTabProps) {
  const { canEdit, canReport } = useAssetRights()
  const { create } = useRecordWrites(assetMaintenanceKind(asset.id))
  // The original fields are kept and `date` and `type` are added beside them. `|| null` makes a
  // cost of 0 count as no cost: 0 becomes null, while 250 stays 250.
  const rows = log.rows.map((entry) => ({
    ...entry,
    date: entry.maintenance_date,
    type: entry.maintenance_type,
    cost: amountOf(entry.cost) || null,
  }))
  // `rows` follows the spread so that the converted entries replace the original ones, while the
  // rest of the log's state passes through unchanged.
  return (
    <MaintenanceLogList
      log={{ ...log, rows }}
      currencySymbol={CURRENCY_LABEL}
      emptyTitle="لا يوجد سجلات بعد"
    >
      {canEdit || canReport ? (
        <FoldedForm
          opener={{ label: '+ تسجيل صيانة' }}
          title="سجل صيانة جديد"
          invalidTitle="خطأ"
          schema={schema}
          empty={empty}
          save={create}
        >
          <DateEntry name="maintenance_date" label="تاريخ الصيانة" required />
          <TextEntry
            name="maintenance_type"
            label="نوع الصيانة"
            placeholder={
              canReport
                ? 'نوع الصيانة (دورية، إصلاح، بلاغ عطل، إلخ)'
                : 'نوع الصيانة (دورية، إصلاح، إلخ)'
            }
            required
          />
          <TextEntry
            name="description"
            label="الوصف"
            hint={investorHint(asset.farm_id)}
            multiline
          />
          <AmountEntry
            name="cost"
            label="التكلفة"
            placeholder={`التكلفة (${CURRENCY_LABEL}) — اختياري`}
          />
          <DateEntry name="next_maintenance" label="موعد الصيانة القادمة (اختياري)" />
        </FoldedForm>
      ) : null}
    </MaintenanceLogList>
  )
}
