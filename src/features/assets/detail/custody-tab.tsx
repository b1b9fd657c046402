/*
 * Shows who holds an asset now, lets an editor hand it over, and lists the earlier hand-overs. The
 * form's values are checked by the schema and then go to the create function of this asset's
 * custody log. The current holder is read from the asset itself, not worked out from the log, and
 * the employee choices fill in names that a record lacks.
 */
import { z } from 'zod'
import { EmployeePicker } from '@/features/equipment'
import { useEmployeeChoices } from '@/lib/choices'
import { today } from '@/lib/dates'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { useRecordWrites } from '@/lib/records'
import { formatDate } from '@/ui/format'
import { FoldedForm } from '@/ui/forms/card-form'
import { entriesOf } from '@/ui/forms/entries'
import { emptyValues, requiredText } from '@/ui/forms/value-kinds'
import { Heading } from '@/ui/heading'
import { Column } from '@/ui/layout'
import { Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { type Asset, type AssetLogs, custodyKind } from '../asset'
import { useAssetRights } from '../use-asset-rights'

/**
 * `today()` is called inside the check, so a form left open past midnight is judged by the new
 * day. The current day itself is accepted. Location and notes may be empty, and text of spaces
 * alone is trimmed to empty.
 */
const schema = z.object({
  to_employee: z.string(),
  transfer_date: requiredText('يرجى ملء تاريخ التسليم').refine(
    (day) => day <= today(),
    'اختر اليوم أو يوماً قبله',
  ),
  location: z.string().trim(),
  notes: z.string().trim(),
})
/**
 * The blank values come from the schema and the entry components take their type from them, so a
 * field added to the schema becomes available to both.
 */
const empty = emptyValues(schema)
const { TextEntry, DateEntry } = entriesOf<typeof empty>()

export function CustodyTab({ asset, log }: { asset: Asset; log: AssetLogs['custody'] }) {
  const { canEdit } = useAssetRights()
  // Bound to the custody log of this asset, which is why the form has no field for the asset.
  const { create } = useRecordWrites(custodyKind(asset.id))
  const employees = useEmployeeChoices()
  // A hand-over that still waits has only the receiver's id.
  const nameOf = (id?: string | null) => employees.options.find(({ value }) => value === id)?.label

  // The holder's name is taken from the asset, then from the employee choices, then replaced by a
  // general word, so the card still shows a holder while the choices lack that id. The form's
  // opener speaks of changing or assigning according to whether there is a holder. The heading of
  // the log is left out when there are no rows beneath it.
  const header = (
    <Column gap={12} style={{ marginBottom: 12 }}>
      {asset.assigned_to ? (
        <TitledCard icon="user-check" title="الموظف الحالي">
          <Column gap={0}>
            <Text weight="bold" size={16} color="primary">
              {asset.assigned_to_name || nameOf(asset.assigned_to) || 'موظف'}
            </Text>
            <Facts
              facts={[{ text: asset.assigned_date && `منذ ${formatDate(asset.assigned_date)}` }]}
            />
          </Column>
        </TitledCard>
      ) : null}
      {canEdit ? (
        <FoldedForm
          opener={{
            label: asset.assigned_to ? 'تغيير الموظف' : '+ إسناد لموظف',
            icon: 'user-plus',
          }}
          title="إسناد معدة لموظف"
          invalidTitle="خطأ"
          schema={schema}
          empty={empty}
          save={create}
        >
          <EmployeePicker name="to_employee" label="الموظف" placeholder="اختر الموظف..." />
          <DateEntry name="transfer_date" label="تاريخ التسليم" required />
          <TextEntry name="location" label="الموقع" placeholder="الموقع" />
          <TextEntry name="notes" label="ملاحظات" placeholder="ملاحظات" multiline />
        </FoldedForm>
      ) : null}
      {log.rows.length > 0 ? <Heading title="سجل الإسنادات" /> : null}
    </Column>
  )
  // The extra line for an empty log says that nobody has had the asset yet, so it is dropped when
  // the asset has a holder. On each card the receiver's name falls back to the choices, while the
  // giver and the location get their prefix only if present.
  return (
    <RecordList
      list={log}
      header={header}
      empty={{
        icon: 'users',
        title: 'لا يوجد سجل إسناد',
        description: asset.assigned_to ? undefined : 'لم يتم إسناد هذه المعدة لأي موظف بعد',
      }}
      card={({ from_employee_name: giver, location, notes, ...entry }) => (
        <RecordCard
          waiting={entry.waiting}
          badges={
            <Text weight="bold" size={13}>
              {formatDate(entry.transfer_date)}
            </Text>
          }
        >
          <Facts
            facts={[
              {
                icon: 'user',
                color: 'primary',
                text: entry.to_employee_name ?? nameOf(entry.to_employee),
              },
              { text: giver && `من: ${giver}` },
              { text: location && `الموقع: ${location}` },
            ]}
          />
          {notes ? <Text>{withNumbersInOrder(notes)}</Text> : null}
        </RecordCard>
      )}
    />
  )
}
