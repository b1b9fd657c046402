import {
  type DailyRecord,
  bornIn,
  countedUnit,
  countOf,
  isQuantityUpdate,
  producedKind,
  type ProductionType,
} from '@/features/farm-records'
import { amountOf, sumOf } from '@/lib/amount'
import { formatFigure, formatQuantity } from '@/ui/format'
import { isAboveZero, productionSums } from '../record-figures'

type Extra = DailyRecord['extra_data']
/** A record's `production_quantity` if it is in this unit, otherwise 0. */
type QuantityIn = (unit: string) => number

/**
 * What animals yield. Eggs and milk are in a field of their own, or else in the record's quantity. If a
 * yield `coversQuantity`, the record's quantity is the same produce, and isn't listed beside it. Births
 * have no icon here, and get that of the project's type.
 */
const YIELDS = [
  {
    of: 'livestock',
    read: (extra: Extra, quantityIn: QuantityIn) =>
      amountOf(extra.milk_quantity) || quantityIn('لتر'),
    icon: '🥛',
    unit: 'لتر',
    total: 'لتر/كغ حليب',
    coversQuantity: true,
  },
  { of: 'livestock', read: bornIn, unit: 'مولود', total: 'مولود مسجل' },
  {
    of: 'poultry',
    read: (extra: Extra, quantityIn: QuantityIn) => countOf(extra.egg_count) || quantityIn('بيضة'),
    icon: '🥚',
    unit: 'بيضة',
    total: 'بيضة',
    coversQuantity: true,
  },
  {
    of: 'poultry',
    read: (extra: Extra) => countOf(extra.hatch_count),
    icon: '🐣',
    unit: 'فرخ',
    total: 'فرخ مفقوس',
  },
  {
    of: 'apiary',
    // A quantity in kilograms without `honey_quantity` may be wax.
    read: (extra: Extra) => amountOf(extra.honey_quantity),
    icon: '🍯',
    unit: 'كغ',
    total: 'كغ عسل',
    coversQuantity: true,
  },
]

/** The records in which something was produced or born, the text of each, and their totals. */
export function productionOf<Row extends DailyRecord>(
  records: Row[],
  kind: ProductionType,
  { type, icon: typeIcon }: { type: string; icon: string },
) {
  const yields = YIELDS.filter(({ of }) => of === kind).map(({ read, ...words }) => ({
    ...words,
    read: (record: Row) =>
      read(record.extra_data, (unit) =>
        !isQuantityUpdate(record) && countedUnit(record.production_unit, type) === unit
          ? amountOf(record.production_quantity)
          : 0,
      ),
  }))
  const yieldsOf = (record: Row) => yields.filter(({ read }) => read(record) > 0)
  const hasOtherProduce = (record: Row) =>
    !isQuantityUpdate(record) &&
    isAboveZero(record.production_quantity) &&
    !yieldsOf(record).some(({ coversQuantity }) => coversQuantity)
  const rows = records.filter((record) => yieldsOf(record).length > 0 || hasOtherProduce(record))

  return {
    rows,
    totals: [
      ...yields.flatMap(({ read, icon = typeIcon, total }) => {
        const sum = sumOf(rows, read)
        return sum > 0 ? { label: total, value: `${icon} ${formatFigure(sum)}` } : []
      }),
      ...produceTotal(rows.filter(hasOtherProduce), type),
    ],
    figureOf: (record: Row) =>
      [
        ...yieldsOf(record).map(
          ({ read, icon = typeIcon, unit }) => `${icon} ${formatQuantity(read(record), unit)}`,
        ),
        hasOtherProduce(record) &&
          `🌾 ${formatQuantity(record.production_quantity, producedKind(record))}`,
      ]
        .filter(Boolean)
        .join('   '),
  }
}

function produceTotal(records: DailyRecord[], type: string) {
  const sums = productionSums(records, type).map(({ unit, sum }) => formatQuantity(sum, unit))
  return sums.length > 0 ? [{ label: 'إجمالي الإنتاج', value: sums.join(' + ') }] : []
}
