/*
 * Sells from one row of stock, be it produce or seedlings, and saves the sale as a write. The
 * schema is built for the given target and stock, so the quantity is checked against what is
 * there. What passes goes to `sell`, which picks the request, and the answer goes to `confirm`,
 * which words the message. `Total` shows the sum while the person types and cuts seedlings to
 * whole numbers as the schema does.
 */
import { useWatch } from 'react-hook-form'
import { z } from 'zod'
import { changeSeedlingStock, inferStockUnit } from '@/features/farm-records'
import { type Amount, amountOf } from '@/lib/amount'
import { apiPost } from '@/lib/api'
import { today } from '@/lib/dates'
import { typedNumber } from '@/lib/text/numbers'
import { useWrite } from '@/lib/records'
import { confirmWrite } from '@/ui/sheets/confirm-write'
import { formatMoney, formatQuantity } from '@/ui/format'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { optionalText, positiveAmount, requiredText } from '@/ui/forms/value-kinds'
import { Row } from '@/ui/layout'
import { Outcome } from '@/ui/figures/outcome'
import { Text } from '@/ui/text'
import type { DirectSellTarget } from './stock'
import { StockText } from './stock-text'

export const STOCK_SALE_TITLE = 'بيع مباشر من المخزن'

/** Of seedlings, only a whole number is sold: a fraction is cut off. */
const soldOf = (typed: number, { nurseryItemId }: DirectSellTarget) =>
  nurseryItemId ? Math.trunc(typed) : typed

/**
 * The cut has to come before both checks: 0.5 of a seedling becomes 0 and is refused, while 12.7
 * from a stock of 12 passes as 12. Selling the entire stock is allowed.
 */
const saleSchema = (target: DirectSellTarget, stock: number) =>
  z.object({
    quantity: positiveAmount('أدخل الكمية')
      .transform((typed) => soldOf(typed, target))
      .refine((sold) => sold > 0, 'أدخل الكمية')
      // A negative stock means that more was sold than entered, so its number sets no limit.
      .refine((sold) => stock < 0 || sold <= stock, {
        error: ({ input }) => `الكمية (${input}) أكبر من المخزون المتاح (${stock})`,
      }),
    price: positiveAmount('أدخل السعر للوحدة'),
    buyer: optionalText,
    date: requiredText('التاريخ مطلوب'),
  })

/**
 * `Typed` is the text held by the fields and `Sale` is what the schema turns it into, with numbers
 * for the quantity and price.
 */
type Typed = z.input<ReturnType<typeof saleSchema>>
type Sale = z.output<ReturnType<typeof saleSchema>>

const { AmountEntry, TextEntry, DateEntry } = entriesOf<Typed>()

/**
 * Seedlings are sold through their nursery item, with their own names for quantity and date.
 * Produce is sold from a row, whose id is null while the server has none. The unit and the
 * project's name and type travel in `about`, outside the body, and `RefusedSale` reads them from
 * there to rebuild its target.
 */
function sell(target: DirectSellTarget, { quantity, price, buyer, date }: Sale) {
  const terms = { sale_price_per_unit: price, buyer_name: buyer }
  const place = { farm_id: target.farmId, project_id: target.projectId }
  const name = target.projectName ?? ''
  if (target.nurseryItemId) {
    const item = { ...place, id: target.nurseryItemId, name }
    return changeSeedlingStock('sell', item, { ...terms, quantity_sold: quantity, sold_at: date })
  }
  const sale = { inventory_id: target.inventoryId, sale_quantity: quantity, record_date: date }
  const project = { name, project_type: target.projectType ?? undefined }
  const about = { production_unit: target.stockUnit, project }
  return apiPost('/sell-from-storage', { ...terms, ...place, ...sale }, { about })
}

type SaleProps = { target: DirectSellTarget; symbol: string }

type SaleFormProps = SaleProps & {
  visible: boolean
  onClose: () => void
  /** From a refused sale. */
  prefill?: Partial<Sale>
}

export function StockSaleForm({ target, symbol, ...sheet }: SaleFormProps) {
  const stock = amountOf(target.currentStock)
  const unit = inferStockUnit(target.stockUnit, target.projectType)
  const selling = useWrite((sale: Sale) => sell(target, sale), { fallback: 'فشل تسجيل البيع' })

  // The server's total comes first, and `??` keeps even a total of 0. If the answer is null or has
  // no total, it is worked out here: 5 at 2 each make 10.
  const confirm = (answer: unknown, { quantity, price }: Sale) => {
    const total = (answer as { total_revenue?: Amount } | null)?.total_revenue ?? quantity * price
    const done = `بيع ${formatQuantity(quantity, unit)} بإجمالي ${formatMoney(total, symbol, 'all')}`
    confirmWrite(answer, done, 'تم البيع')
  }

  // The quantity starts as the whole stock, since `empty` fills it in, but stays blank when the
  // stock is 0 or negative. `Available` is shown unclamped to the schema yet as 0 when negative,
  // through `StockText`.
  return (
    <RecordForm
      {...sheet}
      short
      title={STOCK_SALE_TITLE}
      subtitle={target.projectName || 'مشروع'}
      saveLabel="تأكيد البيع"
      cancellable
      invalidTitle="خطأ"
      schema={saleSchema(target, stock)}
      empty={() => ({
        quantity: stock > 0 ? String(stock) : '',
        price: '',
        buyer: '',
        date: today(),
      })}
      save={selling.run}
      onSaved={confirm}
    >
      <Row>
        <Text color="mutedForeground">المتاح:</Text>
        <StockText value={stock} unit={unit} size={15} />
      </Row>
      <AmountEntry name="quantity" label="الكمية" placeholder="0" />
      <AmountEntry name="price" label={`السعر للوحدة (${symbol})`} placeholder="0" />
      <Total target={target} symbol={symbol} />
      <TextEntry name="buyer" label="المشتري (اختياري)" placeholder="اسم المشتري" />
      <DateEntry name="date" label="التاريخ" />
    </RecordForm>
  )
}

/**
 * Must be rendered inside the form, because `useWatch` gets no `control` here and takes it from
 * the context. For seedlings, 2.9 at 5 each shows 10, the amount that would be sold. Nothing shows
 * until both values give a sum above 0.
 */
function Total({ target, symbol }: SaleProps) {
  const [quantity, price] = useWatch<Typed, ['quantity', 'price']>({ name: ['quantity', 'price'] })
  const total = soldOf(typedNumber(quantity), target) * typedNumber(price)
  return total > 0 ? <Outcome text={`الإجمالي: ${formatMoney(total, symbol, 'all')}`} /> : null
}
