/*
 * Sells animals from a herd, either a number of one kind or one registered calf. `row` opens the
 * form and gives the kind and the balance; `calf` turns it into a sale of one animal, without the
 * count field. The parts inside the form watch its values: CountEntry reports whether the number
 * fits the balance, and UnitPrice shows the price for each head. The date of a refused sale is
 * kept; a new one is dated when it is saved.
 */
import { useEffect, useEffectEvent } from 'react'
import { useWatch } from 'react-hook-form'
import { z } from 'zod'
import {
  type CalfRecord,
  type FarmProject,
  herdSalePath,
  type LivestockSale,
} from '@/features/farm-records'
import { apiPost } from '@/lib/api'
import { today } from '@/lib/dates'
import { typedNumber } from '@/lib/text/numbers'
import { useWrite } from '@/lib/records'
import { confirmWrite } from '@/ui/sheets/confirm-write'
import { formatDate, formatMoney, formatQuantity } from '@/ui/format'
import { entriesOf } from '@/ui/forms/entries'
import { READ_BY_INVESTOR } from '@/ui/forms/investor-visible-notes'
import { RecordForm } from '@/ui/forms/record-form'
import { useFormValidity } from '@/ui/forms/use-record-form'
import { amountNumber, emptyValues, optionalText } from '@/ui/forms/value-kinds'
import { Outcome } from '@/ui/figures/outcome'
import { Text } from '@/ui/text'
import { headCount } from '../register/head-count'
import { getLivestockLabel } from '../register/species'
import type { SaleRow } from './herd-figures'

/**
 * The schema is the same for all herds and knows no balance, so the upper limit on `count` is
 * checked in CountEntry.
 */
const schema = z.object({ count: headCount, price: amountNumber, notes: optionalText })

/**
 * The count starts at 1, which also gives the schema a value in a calf's sale, where the field is
 * not shown.
 */
const empty = emptyValues(schema, { count: '1' })

const { AmountEntry, TextEntry } = entriesOf<typeof empty>()

export const calfName = ({ gender }: CalfRecord) => (gender === 'female' ? 'عجلة أنثى' : 'عجل ذكر')

export const calfDetail = ({ birth_date, weight }: CalfRecord) =>
  `${formatDate(birth_date)}${weight ? ` · ${formatQuantity(weight, 'كجم')}` : ''}`

type SellDialogProps = {
  project: Pick<FarmProject, 'id' | 'farm_id' | 'name' | 'project_type'>
  /** The kind of animal to sell. The dialog is open while this is set. */
  row?: SaleRow
  /** For the sale of one registered calf. */
  calf?: CalfRecord
  currencySymbol: string
  /** From a refused sale, whose date is kept. */
  prefill?: Partial<LivestockSale>
  onClose: () => void
}

export function SellDialog(props: SellDialogProps) {
  const { project, row, calf, currencySymbol, prefill, onClose } = props
  // The component renders while closed too, when `row` is undefined, so its fields need these
  // defaults before the form is hidden.
  const { saleType = '', label, group = 'ungrouped', available = 0 } = row ?? {}
  const isSheep = project.project_type === 'sheep'
  const { name, project_type } = project
  const selling = useWrite(
    (sale: LivestockSale) =>
      apiPost(herdSalePath(project), sale, { about: { project: { name, project_type } } }),
    { fallback: isSheep ? 'تعذّر إتمام عملية البيع' : 'فشل البيع' },
  )
  // Words the message after a save. A calf is named as such whatever the count says, grouped sheep
  // get the word for their group, and other animals the label of their row. Without a price, or
  // with a price of 0, the part about the value is left out.
  const confirm = (answer: unknown, { count, price }: z.output<typeof schema>) => {
    const word = isSheep && group !== 'ungrouped' ? getLivestockLabel('sheep', group) : label
    const worth = price ? ` بقيمة ${formatMoney(price, currencySymbol)}` : ''
    confirmWrite(answer, `تم بيع ${calf ? 'العجل' : `${count} ${word}`}${worth}`)
  }
  // A calf's sale sends `newborn_id` and leaves out `count`, so the request names the animal;
  // otherwise only the number goes. A price left open is sent as 0. The note above the fields
  // explains a balance larger than the row's own number: with 1 cow on record and 51 available, 50
  // have no kind set.
  return (
    <RecordForm
      short
      visible={!!row}
      onClose={onClose}
      title={calf ? `بيع ${calfName(calf)}` : `بيع من القطيع — ${label}`}
      subtitle={calf ? `تاريخ الميلاد: ${calfDetail(calf)}` : `الرصيد المتاح: ${available} رأس`}
      saveLabel="تأكيد البيع"
      cancellable
      schema={schema}
      empty={empty}
      prefill={prefill}
      save={({ count, price, notes }) =>
        selling.run({
          sale_type: saleType,
          ...(calf ? { newborn_id: calf.id } : { count }),
          price: price ?? 0,
          // Otherwise a sale that waits would get the date of its arrival.
          date: prefill?.date ?? today(),
          notes: notes ?? undefined,
        })
      }
      onSaved={confirm}
    >
      {row && !calf && available > row.count ? (
        <Text size={13} color="mutedForeground">
          {`منها ${available - row.count} رأس لم يُحدَّد نوعها في توزيع القطيع`}
        </Text>
      ) : null}
      {calf ? null : <CountEntry maxCount={available} />}
      <AmountEntry
        name="price"
        label={`السعر الإجمالي (${currencySymbol}) - اختياري`}
        placeholder={calf ? 'السعر الإجمالي (اختياري)' : '0'}
      />
      <UnitPrice currencySymbol={currencySymbol} />
      <TextEntry
        name="notes"
        label="ملاحظات - اختياري"
        hint={READ_BY_INVESTOR}
        placeholder={calf ? 'ملاحظات (اختياري)' : 'أدخل ملاحظات إضافية...'}
        multiline
      />
    </RecordForm>
  )
}

/**
 * `useWatch` gets no `control`, so it finds the form through React context. It works only in
 * components rendered inside RecordForm, which is why CountEntry and UnitPrice are components of
 * their own and not code in SellDialog.
 */
const useTyped = (name: keyof typeof empty) => typedNumber(useWatch({ name }))

function CountEntry({ maxCount }: { maxCount: number }) {
  // A field that gives 0 or no number is treated as 1. With a balance of 5 an empty field fits and
  // 6 does not; with a balance of 0 even the empty field fails, so the alert shows at once.
  const fits = (useTyped('count') || 1) <= maxCount
  // The effect event calls the latest reporter without being a dependency. The effect then runs on
  // mount and when `fits` flips, not at each keystroke.
  const report = useEffectEvent(useFormValidity('count'))
  useEffect(() => report(fits), [fits])
  return (
    <>
      <TextEntry
        name="count"
        label={`العدد (الحد الأقصى: ${maxCount})`}
        placeholder="1"
        keyboardType="number-pad"
        selectTextOnFocus
      />
      {fits ? null : (
        <Text
          role="alert"
          size={13}
          color="danger"
        >{`الكمية تتجاوز الرصيد المتاح (${maxCount} رأس)`}</Text>
      )}
    </>
  )
}

function UnitPrice({ currencySymbol }: { currencySymbol: string }) {
  const [count, price] = [useTyped('count'), useTyped('price')]
  // Written as a negated test so that NaN, which fails both comparisons, also ends here. A count
  // of 4 and a price of 1000 give 250 a head; for a single animal the line would only repeat the
  // price.
  if (!(count > 1 && price > 0)) return null
  return <Outcome text={`سعر الوحدة: ${formatMoney(price / count, currencySymbol)}`} />
}
