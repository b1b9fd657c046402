/*
 * Sells one animal, or the remaining young of one birth, and books the income in the project's
 * daily records. A sale takes two writes, the status and the daily record, which are started
 * together and then judged in order: the status first, then the booking. When only the booking
 * fails, the status is set back; when that fails too, a flag remembers that the item is already
 * marked, so the next attempt sends just the price. For births, two linked fields keep the unit
 * price and the total in step.
 */
import { useState } from 'react'
import { useFormContext } from 'react-hook-form'
import { z } from 'zod'
import {
  animalSaleNotes,
  type DailyRecord,
  dailyRecordKind,
  newRecordIn,
} from '@/features/farm-records'
import { decimalsOf, roundMoney } from '@/lib/amount'
import { apiPost } from '@/lib/api'
import { today } from '@/lib/dates'
import { typedNumber } from '@/lib/text/numbers'
import { useWrite } from '@/lib/records'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { type Saved } from '@/ui/forms/use-record-form'
import { amountNumber, emptyValues, optionalText, requiredText } from '@/ui/forms/value-kinds'
import { ANIMAL_STATUS_META } from './animals/animal'
import { birthStatuses } from './births/birth'
import { animalKind, birthKind, type RegisterProject } from './registers'

/**
 * An empty price is refused here, which is what lets sell use price! without a check. The total
 * may stay empty, and sell then works it out.
 */
const schema = z.object({
  price: amountNumber.refine((price) => price !== null, 'يرجى إدخال سعر البيع'),
  total: amountNumber,
  record_date: requiredText('تاريخ البيع مطلوب'),
  buyer_name: optionalText,
})

const stillSold = (status: string) =>
  `لم يُسجَّل السعر وبقيت الحالة «${status}». أعد المحاولة، أو أعدها من التعديل.`

type Typed = z.input<typeof schema>

const { AmountEntry, DateEntry, TextEntry } = entriesOf<Typed>()

/** What is being sold: an animal, or so many `young` of a birth. */
type Sold = { id: string; label: string; young?: number }

type SaleFormProps = {
  project: RegisterProject
  currency?: string | null
  sold?: Sold
  setStatus: (id: string, status: string) => Promise<Saved>
  onClose: () => void
}

/** Sets the status, then books the price as a daily record. If that fails, it sets the status back. */
export function AnimalSaleForm({ project, currency, sold, setStatus, onClose }: SaleFormProps) {
  // The defaults cover the time when nothing is being sold and the form is hidden. The presence of
  // young, not its size, decides what is sold: undefined means one animal, while 0 is still a
  // birth, with nobody left to sell.
  const { id = '', label = '', young } = sold ?? {}
  const isBirth = young !== undefined
  const count = young ?? 1
  const { path } = isBirth ? birthKind(project) : animalKind(project)
  // Still marked as sold, although the price could not be saved.
  const [isUnpriced, setUnpriced] = useState(false)
  // While a status write goes out with the booking, follows names the path that write changes. A
  // retry after a failed restore sends no status write, so there is nothing to follow.
  const booking = useWrite(
    (record: Partial<DailyRecord>) =>
      apiPost(dailyRecordKind.path, record, {
        follows: isUnpriced ? undefined : `${path}/${id}`,
        storedIn: newRecordIn(project),
      }),
    { fallback: 'فشل عملية البيع' },
  )
  // The flag belongs to the item that was open. If it outlived the closing, the next animal sold
  // through this form would never be marked as sold.
  const close = () => {
    setUnpriced(false)
    onClose()
  }

  const sell = async ({ price, total, ...sale }: z.output<typeof schema>) => {
    if (count === 0) return { error: 'لم يبقَ في هذه الولادة مولود يمكن بيعه' }
    // Not awaited yet, so that the phone has stored both writes should the app end.
    const marking = isUnpriced ? { data: null, error: null } : setStatus(id, 'sold')
    // A typed total wins over the product: at a price of 500 for 3 young, an empty total books
    // 1500, and a typed 1400 books 1400 with the unit price still 500.
    const booked = await booking.run({
      ...sale,
      farm_id: project.farm_id,
      project_id: project.id,
      project_category: 'livestock',
      sale_status: 'sold',
      sale_quantity: String(count),
      sale_price_per_unit: price,
      total_revenue: roundMoney(total ?? price! * count),
      notes: animalSaleNotes(label, isBirth),
    })
    // The status is judged before the booking: if it could not be set, there is nothing to set
    // back, and its error is the one shown.
    const marked = await marking
    if (marked.error !== null) return marked
    if (booked.error === null) return booked
    // A restore that succeeds also clears the flag, so the next attempt marks the item again. One
    // that fails sets the flag, and the message then adds the status the item is stuck in to the
    // booking's own error.
    const restored = await setStatus(id, isBirth ? 'alive' : 'active')
    setUnpriced(restored.error !== null)
    if (restored.error === null) return booked
    const { label: status } = isBirth ? birthStatuses(null).sold : ANIMAL_STATUS_META.sold
    return { error: `${booked.error}\n${stillSold(status)}` }
  }

  return (
    <RecordForm
      short
      visible={!!sold}
      onClose={close}
      title={isBirth ? 'تسجيل بيع مولود' : 'تسجيل بيع'}
      subtitle={label}
      saveLabel="تأكيد البيع"
      cancellable
      schema={schema}
      empty={() => emptyValues(schema, { record_date: today() })}
      save={sell}
    >
      {isBirth ? (
        <PriceAndTotal count={count} currency={currency} />
      ) : (
        <AmountEntry
          name="price"
          label="السعر الإجمالي"
          placeholder="أدخل السعر الإجمالي للبيع"
          required
        />
      )}
      <DateEntry name="record_date" label="تاريخ البيع" required />
      <TextEntry name="buyer_name" label="اسم المشتري (اختياري)" placeholder="اسم المشتري" />
    </RecordForm>
  )
}

/** Typing one fills in the other. Both are sent, so a typed total stays as typed. */
function PriceAndTotal({ count, currency }: { count: number; currency?: string | null }) {
  // Needs the form context, so this has to be rendered inside RecordForm.
  const { setValue } = useFormContext<Typed>()
  // With 3 head and two decimals, a price of 150 fills in a total of 450.00, and a total of 100
  // fills in a price of 33.33. The sale then books 100, not 99.99.
  const fill = (name: 'price' | 'total', factor: number) => (text: string) => {
    const amount = typedNumber(text)
    const filled = roundMoney(amount * factor, currency).toFixed(decimalsOf(currency))
    // Clearing one field, or typing 0, empties the other. Validation is skipped then, so that no
    // error appears on a field the person has not touched.
    setValue(name, amount ? filled : '', { shouldValidate: !!amount })
  }
  return (
    <>
      <AmountEntry
        name="price"
        label="سعر الوحدة"
        placeholder="سعر الرأس الواحد"
        required
        onTyped={fill('total', count)}
      />
      <AmountEntry
        name="total"
        label={`إجمالي الصفقة (${count} رأس)`}
        placeholder="الإجمالي (اختياري)"
        onTyped={fill('price', 1 / count)}
      />
    </>
  )
}
