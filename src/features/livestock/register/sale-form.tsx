/*
 * Sells an animal or some young of a birth by setting the status first and then creating the daily
 * record. If the record fails, the form remembers that the status is already set. Saving again
 * then repeats only the record, while closing the form puts the status back. For a birth, the unit
 * price and the total fill each other in.
 */
import { useRef } from 'react'
import { useFormContext } from 'react-hook-form'
import { z } from 'zod'
import { dailyRecordKind } from '@/features/farm-records'
import { roundMoney } from '@/lib/amount'
import { today } from '@/lib/dates'
import { typedNumber } from '@/lib/numbers'
import { useRecordWrites } from '@/lib/records'
import { reportFailure } from '@/ui/dialogs'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { amountNumber, emptyValues, optionalText, requiredText } from '@/ui/forms/value-kinds'
import type { RegisterProject } from './use-register'

const schema = z.object({
  price: amountNumber.refine((price) => price !== null, 'يرجى إدخال سعر البيع'),
  total: amountNumber,
  record_date: requiredText('تاريخ البيع مطلوب'),
  buyer_name: optionalText,
})

/**
 * The fields hold the schema's input, while `sell` receives its parsed output.
 */
type Typed = z.input<typeof schema>

const { AmountEntry, DateEntry, TextEntry } = entriesOf<Typed>()

/** What is being sold: an animal, or so many `young` of a birth. */
export type Sold = { id: string; label: string; young?: number }

type SaleFormProps = {
  project: RegisterProject
  sold: Sold | null
  setStatus: (id: string, status: string) => Promise<{ error: string | null }>
  onClose: () => void
}

/** A sale is two writes: the status, then the daily record. Neither stays without the other. */
export function SaleForm({ project, sold, setStatus, onClose }: SaleFormProps) {
  const { create } = useRecordWrites(dailyRecordKind)
  // True while the status is set but its daily record failed. As a ref it survives renders and can
  // be read at once by `sell` and `close`.
  const lacksRecord = useRef(false)
  const { id = '', label, young } = sold ?? {}
  // A birth is told apart by having `young` at all, so a birth of one still gets the unit price
  // and total fields.
  const isBirth = young !== undefined
  const count = young ?? 1

  // A refused status ends the sale before anything is booked, so there is nothing to undo.
  const sell = async ({ price, total, ...sale }: z.output<typeof schema>) => {
    if (!lacksRecord.current) {
      const marked = await setStatus(id, 'sold')
      if (marked.error !== null) return marked
    }
    // A typed total wins over the product: 3 young at 50 without a total give 150. A single animal
    // has no total field, so its price counts once. The schema refuses a null price, which the
    // type doesn't show, hence `price!`.
    const booked = await create({
      ...sale,
      farm_id: project.farm_id,
      project_id: project.id,
      project_category: 'livestock',
      sale_status: 'sold',
      sale_quantity: String(count),
      sale_price_per_unit: price,
      total_revenue: roundMoney(total ?? price! * count),
      notes: `${isBirth ? 'بيع مولود' : 'بيع'}: ${label}`,
    })
    lacksRecord.current = booked.error !== null
    return booked
  }

  // The form closes without waiting for the status to be put back; if that fails, the message asks
  // the user to correct it by editing.
  const close = () => {
    if (lacksRecord.current) {
      void reportFailure(
        setStatus(id, isBirth ? 'alive' : 'active'),
        'لم يُسجَّل البيع وبقيت الحالة «مُباع». أعدها من التعديل.',
      )
    }
    // Reset for the next sale, which would otherwise skip setting its status.
    lacksRecord.current = false
    onClose()
  }

  return (
    <RecordForm
      short
      visible={sold !== null}
      onClose={close}
      title={isBirth ? 'تسجيل بيع مولود' : 'تسجيل بيع'}
      subtitle={label}
      saveLabel="تأكيد البيع"
      schema={schema}
      empty={emptyValues(schema, { record_date: today() })}
      save={sell}
    >
      {isBirth ? (
        <PriceAndTotal count={count} />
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

/** Each follows the other, and what was typed is booked as typed. */
function PriceAndTotal({ count }: { count: number }) {
  const { setValue } = useFormContext<Typed>()
  // With 3 head, a price of 50 fills in a total of 150.00. A total of 100 fills in a price of
  // 33.33, and 100 is still booked, not 99.99. Zero or no number clears the other field without
  // validating it, so no error appears there yet.
  const fill = (name: 'price' | 'total', factor: number) => (text: string) => {
    const amount = typedNumber(text)
    setValue(name, amount ? roundMoney(amount * factor).toFixed(2) : '', {
      shouldValidate: !!amount,
    })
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
