/*
 * Holds the nursery's four forms: adding or changing an item, selling seedlings, recording
 * production and booking a running cost. Each one gives RecordForm a zod schema, empty values and
 * a save function, and takes its entry components from entriesOf, typed by the same values. Items
 * are written through useRecordWrites, sales and production through changeSeedlingStock, and costs
 * by a post of their own. Profit and StockAfter sit inside the sale and production forms and work
 * out a preview from what has been typed so far.
 */
import { useWatch } from 'react-hook-form'
import { z } from 'zod'
import {
  changeSeedlingStock,
  ALL_OPERATIONS,
  type DailyRecord,
  itemKindOf,
  NURSERY_CATEGORIES,
  nurseryCategory,
  type NurseryItem,
  type Operation,
} from '@/features/farm-records'
import { amountOf, roundMoney } from '@/lib/amount'
import { apiPost } from '@/lib/api'
import { today } from '@/lib/dates'
import { typedNumber } from '@/lib/text/numbers'
import { ownAmount } from '@/lib/own-changes'
import { useRecordWrites, useWrite } from '@/lib/records'
import { formatPrice, formatQuantity } from '@/ui/format'
import { entriesOf } from '@/ui/forms/entries'
import { READ_BY_INVESTOR } from '@/ui/forms/investor-visible-notes'
import { RecordForm } from '@/ui/forms/record-form'
import {
  amountText,
  emptyValues,
  plainText,
  positiveAmount,
  requiredText,
} from '@/ui/forms/value-kinds'
import { SideBySide } from '@/ui/layout'
import { Outcome } from '@/ui/figures/outcome'

type Sheet = {
  symbol: string
  visible: boolean
  onClose: () => void
  /** From a refused entry. */
  prefill?: object
}
type InNursery = Sheet & { place: { farm_id: string; project_id: string } }
type OfItem = Sheet & { item: NurseryItem }
/** The project's name and type, with which a waiting entry is listed. */
type Listed = { project: DailyRecord['project'] }

const NO_SEEDLINGS = 'العدد يجب أن يكون أكبر من صفر'

const date = requiredText('التاريخ مطلوب')
const amount = amountText.transform(Number)
/**
 * Cuts the decimals off instead of rounding, so 12.9 becomes 12. The schemas and the StockAfter
 * preview share it, so the stock shown beforehand agrees with the count that is saved.
 */
const wholeSeedlings = (typed: string) => Math.trunc(typedNumber(typed))
/**
 * The count is cut before it is checked, so 0.6 becomes 0 and is refused. The order matters:
 * checked first, 0.6 would pass and then be saved as 0.
 */
const seedlings = z
  .string()
  .transform(wholeSeedlings)
  .refine((count) => count > 0, NO_SEEDLINGS)

const newItem = z.object({
  category: z.string(),
  name: requiredText('اسم الصنف مطلوب'),
  count: seedlings,
  cost_price: amount,
})
// The count may be 0, because an item that is sold out can still be changed.
const changedItem = newItem.extend({
  count: requiredText('اكتب عدد الشتلات').pipe(amount).transform(Math.trunc),
})
/**
 * A constant is enough here because no date is involved. The dated forms pass a function instead,
 * so that today() is read when the values are built and not when the module loads.
 */
const emptyItem = emptyValues(newItem, { category: 'tree' })
const Item = entriesOf<typeof emptyItem>()

/**
 * Serves both for adding and for changing: with `item` it updates that record under the looser
 * schema, and without it a new record is created from `place` and the values. The ids in `place`
 * are not form fields, so they have to be merged in on saving.
 */
export function AddItemModal({
  place,
  item,
  symbol,
  ...sheet
}: InNursery & { item?: NurseryItem }) {
  const { create, update } = useRecordWrites(itemKindOf(place))
  // A cost of 0 means that it is unknown.
  const filled = item && { ...item, cost_price: item.cost_price || null }
  // For an existing item, `count` may be absent from the changes, and then no count is sent. If
  // the item held 50 when the form was filled and 60 is typed, the change is 10 more; should 5
  // have been sold elsewhere in the meantime, the stock ends at 55 and not at 60.
  return (
    <RecordForm
      {...sheet}
      short
      title={item ? 'تعديل الصنف' : 'إضافة صنف جديد'}
      saveLabel={item ? 'حفظ التعديلات' : 'إضافة الصنف'}
      savingLabel="جار الحفظ..."
      invalidTitle="خطأ"
      schema={item ? changedItem : newItem}
      empty={emptyItem}
      record={filled}
      save={(values, { count, ...changes }) =>
        item
          ? update(item.id, {
              ...changes,
              // The difference is added to the stored count, because others may sell or grow seedlings.
              ...(count !== undefined && { count: ownAmount(item.count, count) }),
            })
          : create({ ...place, ...values })
      }
    >
      <Item.ChipEntry
        name="category"
        label="الفئة"
        options={NURSERY_CATEGORIES}
        required
        keepsChoice
      />
      <Item.TextEntry name="name" label="اسم الصنف" placeholder="مثال: زيتون، ورد..." required />
      <SideBySide>
        <Item.AmountEntry name="count" label="العدد (شتلة)" placeholder="0" required />
        <Item.AmountEntry name="cost_price" label={`تكلفة الوحدة (${symbol})`} placeholder="0.00" />
      </SideBySide>
    </RecordForm>
  )
}

/**
 * Built per item because the upper limit is that item's count: with 20 in stock, 20 passes and 21
 * is refused with a message that names both numbers.
 */
const saleSchema = ({ count }: NurseryItem) =>
  z.object({
    sold_at: date,
    quantity_sold: positiveAmount('أدخل الكمية').refine((sold) => sold <= count, {
      error: ({ input }) => `الكمية (${input}) أكبر من المتوفر (${count})`,
    }),
    sale_price_per_unit: amount,
    buyer_name: plainText,
    notes: plainText,
  })
const Sale = entriesOf<z.input<ReturnType<typeof saleSchema>>>()

export function SellModal({ item, project, symbol, ...sheet }: OfItem & Listed) {
  // Made again on each render, so the limit follows the count of the `item` that is passed in.
  const schema = saleSchema(item)
  const selling = useWrite((sale: object) => changeSeedlingStock('sell', item, sale, project), {
    fallback: 'فشل تسجيل البيع',
  })
  // A cost of null or 0 is unknown, so the subtitle leaves it out instead of showing a price of
  // zero.
  const cost = item.cost_price ? ` · التكلفة: ${formatPrice(item.cost_price, symbol)}/شتلة` : ''
  return (
    <RecordForm
      {...sheet}
      short
      title="بيع شتلات"
      subtitle={`${describe(item, 'المتوفر')}${cost}`}
      saveLabel="تأكيد البيع"
      savingLabel="جار الحفظ..."
      invalidTitle="خطأ"
      schema={schema}
      empty={() => emptyValues(schema, { sold_at: today() })}
      save={selling.run}
    >
      <Sale.DateEntry name="sold_at" label="التاريخ" />
      <SideBySide>
        <Sale.AmountEntry name="quantity_sold" label="الكمية" placeholder="0" required />
        <Sale.AmountEntry
          name="sale_price_per_unit"
          label={`سعر الوحدة (${symbol})`}
          placeholder="0.00"
        />
      </SideBySide>
      <Profit item={item} symbol={symbol} />
      <Sale.TextEntry
        name="buyer_name"
        label="اسم المشتري (اختياري)"
        placeholder="اسم المشتري..."
      />
      <Sale.TextEntry
        name="notes"
        label="ملاحظات (اختياري)"
        hint={READ_BY_INVESTOR}
        placeholder="ملاحظات البيع..."
      />
    </RecordForm>
  )
}

/**
 * The first line is the name, the second the category and stock. The caller words the stock, as a
 * sale speaks of what is available and production of what is there now.
 */
const describe = ({ name, category, count }: NurseryItem, stockLabel: string) =>
  `${name}\n${nurseryCategory(category).label} · ${stockLabel}: ${formatQuantity(count, 'شتلة')}`

/**
 * Previews the result of a sale. It calls useWatch without a control, which takes the form from
 * context, so it has to be rendered inside RecordForm.
 */
function Profit({ item, symbol }: Pick<OfItem, 'item' | 'symbol'>) {
  const sold = typedNumber(useWatch({ name: 'quantity_sold' }))
  const price = typedNumber(useWatch({ name: 'sale_price_per_unit' }))
  // Without both a quantity and a price there is no revenue to show yet.
  if (sold <= 0 || price <= 0) return null
  const cost = sold * amountOf(item.cost_price)
  // Ten sold at 5 with a unit cost of 3 give a revenue of 50, a cost of 30 and a profit of 20. At
  // a price of 2 the profit is -10 and is shown as a loss; exactly 0 counts as a gain. When the
  // cost is unknown, only the revenue appears, because a profit equal to the revenue would
  // mislead.
  const profit = roundMoney(sold * price - cost)
  return (
    <>
      <Outcome text={`إجمالي الإيراد: ${formatPrice(sold * price, symbol, 'all')}`} />
      {cost > 0 ? (
        <>
          <Outcome kind="loss" text={`تكلفة البضاعة: ${formatPrice(cost, symbol, 'all')}`} />
          <Outcome
            kind={profit < 0 ? 'loss' : 'gain'}
            text={`صافي الربح: ${formatPrice(profit, symbol, 'all')}`}
          />
        </>
      ) : null}
    </>
  )
}

const production = z.object({
  record_date: date,
  quantity_added: seedlings,
  cost_amount: amount,
  notes: plainText,
})
const Production = entriesOf<z.input<typeof production>>()

/**
 * Production has no upper limit that depends on the item, so unlike the sale it can use one schema
 * made when the module loads.
 */
export function RestockModal({ item, project, symbol, ...sheet }: OfItem & Listed) {
  const restocking = useWrite(
    (entry: object) => changeSeedlingStock('restock', item, entry, project),
    {
      fallback: 'فشل التسجيل',
    },
  )
  return (
    <RecordForm
      {...sheet}
      short
      title="تسجيل إنتاج جديد"
      subtitle={describe(item, 'المخزون الحالي')}
      saveLabel="تسجيل الإنتاج"
      savingLabel="جار الحفظ..."
      invalidTitle="خطأ"
      schema={production}
      empty={() => emptyValues(production, { record_date: today() })}
      save={restocking.run}
    >
      <Production.DateEntry name="record_date" label="التاريخ" />
      <SideBySide>
        <Production.AmountEntry
          name="quantity_added"
          label="العدد المنتج"
          placeholder="0"
          required
        />
        <Production.AmountEntry
          name="cost_amount"
          label={`تكلفة الإنتاج (${symbol})`}
          placeholder="0.00"
        />
      </SideBySide>
      <StockAfter item={item} />
      <Production.TextEntry
        name="notes"
        label="ملاحظات (اختياري)"
        hint={READ_BY_INVESTOR}
        placeholder="طريقة الإنتاج، الصنف..."
        multiline
      />
    </RecordForm>
  )
}

/**
 * With 40 in stock and 12.9 typed it shows 52. Like Profit it reads the form from context, and it
 * stays empty until at least one whole seedling is typed.
 */
function StockAfter({ item }: { item: NurseryItem }) {
  const added = wholeSeedlings(useWatch({ name: 'quantity_added' }))
  if (added <= 0) return null
  return (
    <Outcome
      kind="stock"
      text={`المخزون بعد الإضافة: ${formatQuantity(item.count + added, 'شتلة')}`}
    />
  )
}

/**
 * `satisfies` makes the compiler refuse a key that is not an Operation, so a renamed operation is
 * noticed here. The labels come from ALL_OPERATIONS, which keeps the wording in one place.
 */
const NURSERY_COST_OPERATIONS = (
  [
    'irrigation',
    'fertilization',
    'spraying',
    'pest_control',
    'transplanting',
    'seedling_transfer',
    'pruning',
    'other',
  ] satisfies Operation[]
).map((value) => ({ value, label: ALL_OPERATIONS[value] }))

/**
 * The amount must be above zero, because here the cost is the entry itself and not a detail of an
 * item or of production.
 */
const operatingCost = z.object({
  record_date: date,
  cost_amount: positiveAmount('المبلغ يجب أن يكون أكبر من صفر'),
  operations: z.array(z.string()),
  cost_notes: plainText,
})
const Cost = entriesOf<z.input<typeof operatingCost>>()

export function CostModal({ place, project, symbol, ...sheet }: InNursery & Listed) {
  // A running cost belongs to the project and not to one item, so it is posted directly and leaves
  // the seedling counts alone. `about` carries the project's name and type beside the body; the
  // form for a refused entry reads them back from there.
  const booking = useWrite(
    (cost: object) => apiPost('/nursery/cost', { ...place, ...cost }, { about: { project } }),
    { fallback: 'فشل التسجيل' },
  )
  return (
    <RecordForm
      {...sheet}
      short
      title="تسجيل تكلفة تشغيلية"
      saveLabel="حفظ التكلفة"
      savingLabel="جار الحفظ..."
      invalidTitle="خطأ"
      schema={operatingCost}
      empty={() => emptyValues(operatingCost, { record_date: today() })}
      save={booking.run}
    >
      <Cost.DateEntry name="record_date" label="التاريخ" />
      <Cost.AmountEntry
        name="cost_amount"
        label={`المبلغ (${symbol})`}
        placeholder="0.00"
        required
      />
      <Cost.MultiChipEntry
        name="operations"
        label="العمليات المنفذة"
        options={NURSERY_COST_OPERATIONS}
      />
      <Cost.TextEntry
        name="cost_notes"
        label="تفاصيل (اختياري)"
        placeholder="عمالة، مستلزمات، أسمدة..."
        multiline
      />
    </RecordForm>
  )
}
