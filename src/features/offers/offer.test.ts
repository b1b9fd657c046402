/*
 * Pins down the arithmetic and the status rules of offers with tables of cases. The totals table
 * feeds items and percentages to calcTotals and compares all four amounts, so a changed rounding
 * order shows up as a cent. The other tests fix which total is due, which lines itemsOf keeps and
 * which statuses isPending accepts for a type.
 */
import { calcTotals, isPending, itemsOf, type Offer, type OfferItem, totalDue } from './offer'

const line = (quantity: number | string, unit_price: number | string) => ({ quantity, unit_price })

// The last array holds subtotal, discount, VAT and total. In the second case 10.25 less 1.03 is
// 9.22, and 15% of that is 1.383, rounded to 1.38, which gives 10.6.
test.each<[string, OfferItem[], number | null, number | string | null, number[]]>([
  ['plain', [line(1, 100), line(2, 25)], 10, 15, [150, 15, 20.25, 155.25]],
  ['the rounded rows add up', [line(1, 10.25)], 10, 15, [10.25, 1.03, 1.38, 10.6]],
  ['each line is rounded', [line(1, 1.005), line(1, 1.005)], 0, 0, [2.02, 0, 0, 2.02]],
  ['decimal texts', [line('2.5', '12.50')], 10, '15.00', [31.25, 3.13, 4.22, 32.34]],
  ['a stored total is ignored', [{ ...line(2, 5), total: 99 }], 0, 0, [10, 0, 0, 10]],
  ['a missing quantity is 1, a missing price 0', [{ unit_price: 7 }, {}], null, null, [7, 0, 0, 7]],
  ['a quantity of 0 stays 0', [line(0, 7)], 0, 15, [0, 0, 0, 0]],
])('totals: %s', (_, items, discountPercent, vatPercent, [subtotal, discount, vat, total]) => {
  expect(calcTotals(items, discountPercent, vatPercent)).toEqual({ subtotal, discount, vat, total })
})

test('the amount due of an older document without items is its stored total', () => {
  // The percentages are absent and count as 0, so the second document comes to 2 × 5 = 10.
  const dueOf = (items: OfferItem[]) => totalDue({ items, total: '115.5' } as Offer)
  expect([dueOf([]), dueOf([line(2, 5)])]).toEqual([115.5, 10])
})

test('a line without description and price is dropped, unless it is the only one', () => {
  const blank = { description: ' ', quantity: 1, unit_price: '0.00' }
  const fence = { description: 'سياج', unit_price: 0 }
  expect(itemsOf({ items: [blank, fence, null, line(1, 5)] })).toEqual([fence, line(1, 5)])
  expect(itemsOf({ items: [blank] })).toEqual([blank])
})

test.each([
  ['offer', ['sent', 'under_review']],
  ['invoice', ['draft', 'sent', 'under_review', 'accepted', 'expired']],
  ['receipt', []],
])('which statuses of the type %s are pending', (type, pending) => {
  // The filter keeps this order, so the expected lists must follow it.
  const statuses = ['draft', 'sent', 'under_review', 'accepted', 'paid', 'cancelled', 'expired']
  expect(statuses.filter((status) => isPending({ type, status }))).toEqual(pending)
})
