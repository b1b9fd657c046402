/*
 * Adds a supply or edits one, depending on whether `item` is given. The schema turns the typed
 * text into values, and a new supply is created from all of them. An edit sends only what changed,
 * after `changesTo` has put the quantity in terms of the stored one. `visible`, `onClose` and
 * `prefill` pass straight through to `RecordForm`.
 */
import { z } from 'zod'
import { amountOf } from '@/lib/amount'
import { optionsOf } from '@/lib/labels'
import { readNumber, typedNumber } from '@/lib/text/numbers'
import { ownAmount, type OnlyChanges } from '@/lib/own-changes'
import { useRecordWrites } from '@/lib/records'
import { entriesOf } from '@/ui/forms/entries'
import { InvestorVisibleNotes } from '@/ui/forms/investor-visible-notes'
import { RecordForm } from '@/ui/forms/record-form'
import { amountText, emptyValues, optionalText, requiredText } from '@/ui/forms/value-kinds'
import { SideBySide } from '@/ui/layout'
import { statusOptions } from '@/ui/status-badge'
import { UNIT_LABEL, WAREHOUSE_CATEGORIES, type WarehouseItem, warehouseKind } from './warehouse'

/**
 * For the quantity, the check has to come before the conversion, because `readNumber` judges the
 * typed text and its message must appear before `typedNumber` replaces that text with a number.
 */
const schema = z.object({
  name: requiredText('اسم العنصر مطلوب'),
  category: z.string(),
  unit: z.string(),
  // `amountText` would refuse a negative quantity.
  quantity: z
    .string()
    .refine((text) => readNumber(text).ok, 'اكتب رقماً، مثل 1250.5')
    .transform(typedNumber),
  price_per_unit: amountText.transform(Number),
  notes: optionalText,
})

/**
 * Also gives `entriesOf` its type, so the entries below are tied to the schema's fields.
 */
const empty = emptyValues(schema, { category: 'other', unit: 'kg' })

const { TextEntry, AmountEntry, ChipEntry } = entriesOf<typeof empty>()

/**
 * Fields that were left alone are missing. That is why `changesTo` compares the quantity with
 * `undefined`: a change to 0 still has to be sent. Changing 10 to 7 hands both numbers to
 * `ownAmount`, so that 3 are taken off whatever is stored by then.
 */
type ItemChanges = OnlyChanges<Partial<z.output<typeof schema>>>

/** The difference is added to the stored quantity, because others may use the supply meanwhile. */
const changesTo = (item: WarehouseItem, { quantity, ...changes }: ItemChanges) => ({
  ...changes,
  ...(quantity !== undefined && { quantity: ownAmount(amountOf(item.quantity), quantity) }),
})

type WarehouseItemFormProps = {
  farmId: string
  /** Of the farm's currency. */
  symbol: string
  /**
   * Without it, the form starts from `empty` or `prefill`, and saving creates a new supply.
   */
  item?: WarehouseItem
  visible: boolean
  onClose: () => void
  /** From a refused entry. */
  prefill?: Partial<WarehouseItem>
}

export function WarehouseItemForm({ farmId, symbol, item, ...sheet }: WarehouseItemFormProps) {
  const { create, update } = useRecordWrites(warehouseKind(farmId))
  return (
    <RecordForm
      {...sheet}
      title={item ? 'تعديل عنصر المخزن' : 'إضافة عنصر للمخزن'}
      saveLabel={item ? 'حفظ التعديلات' : 'إضافة للمخزن'}
      schema={schema}
      empty={empty}
      record={item}
      save={(values, changes) =>
        item ? update(item.id, changesTo(item, changes)) : create(values)
      }
    >
      <TextEntry name="name" label="اسم العنصر" placeholder="برسيم، سماد، دواء..." required />
      <ChipEntry
        name="category"
        label="الفئة"
        options={statusOptions(WAREHOUSE_CATEGORIES)}
        keepsChoice
      />
      <ChipEntry name="unit" label="وحدة القياس" options={optionsOf(UNIT_LABEL)} keepsChoice />
      <SideBySide>
        <AmountEntry name="quantity" label="الكمية" placeholder="0" keyboardType="numeric" />
        <AmountEntry name="price_per_unit" label={`السعر / وحدة (${symbol})`} placeholder="0" />
      </SideBySide>
      <InvestorVisibleNotes placeholder="ملاحظات اختيارية..." />
    </RecordForm>
  )
}
