import type { DailyRecord, ProductionClass } from '@/features/farm-records'
import { amountOf, sumOf } from '@/lib/amount'
import { formatFigure, formatQuantity } from '@/ui/format'
import { countOf, isAboveZero, isWork } from '../recorded-project'

/** What animals yield, by its key in a record's `extra_data`. The young have their kind's icon. */
const YIELDS = [
  {
    key: 'milk_quantity',
    of: 'livestock',
    read: amountOf,
    icon: '🥛',
    unit: 'لتر',
    total: 'لتر/كغ حليب',
  },
  { key: 'births_count', of: 'livestock', read: countOf, unit: 'مولود', total: 'مولود مسجل' },
  { key: 'egg_count', of: 'poultry', read: countOf, icon: '🥚', unit: 'بيضة', total: 'بيضة' },
  { key: 'hatch_count', of: 'poultry', read: countOf, icon: '🐣', unit: 'فرخ', total: 'فرخ مفقوس' },
  { key: 'honey_quantity', of: 'apiary', read: amountOf, icon: '🍯', unit: 'كغ', total: 'كغ عسل' },
]

/** What a record holds of these is also its quantity to sell or store, and counts once. */
const PRODUCE = ['milk_quantity', 'egg_count', 'honey_quantity']

/** The records in which something was produced or born, what each says, and their sums. */
export function productionOf<Row extends DailyRecord>(
  records: Row[],
  productionClass: ProductionClass,
  typeIcon: string,
) {
  const yields = YIELDS.filter(({ of }) => of === productionClass)
  const yieldsOf = ({ extra_data }: Row) =>
    yields.filter(({ key, read }) => read(extra_data[key]) > 0)
  const hasOtherProduce = (record: Row) =>
    isWork(record) &&
    isAboveZero(record.production_quantity) &&
    !yieldsOf(record).some(({ key }) => PRODUCE.includes(key))
  const rows = records.filter((record) => yieldsOf(record).length > 0 || hasOtherProduce(record))

  return {
    rows,
    totals: [
      ...yields.flatMap(({ key, read, icon = typeIcon, total }) => {
        const sum = sumOf(rows, ({ extra_data }) => read(extra_data[key]))
        return sum > 0 ? { label: total, value: `${icon} ${formatFigure(sum)}` } : []
      }),
      ...produceTotal(rows.filter(hasOtherProduce)),
    ],
    figureOf: (record: Row) =>
      [
        ...yieldsOf(record).map(
          ({ key, read, icon = typeIcon, unit }) =>
            `${icon} ${formatQuantity(read(record.extra_data[key]), unit)}`,
        ),
        hasOtherProduce(record) &&
          `🌾 ${formatQuantity(record.production_quantity, record.production_unit)}`,
      ]
        .filter(Boolean)
        .join('   '),
  }
}

/** Kilos and crates don't add up: each unit has its sum. A record without one counts to the newest. */
function produceTotal(records: DailyRecord[]) {
  const usual = records.find((record) => record.production_unit)?.production_unit
  const unitOf = (record: DailyRecord) => record.production_unit || usual
  const sums = [...new Set(records.map(unitOf))].map((unit) =>
    formatQuantity(
      sumOf(records, (record) => unitOf(record) === unit && record.production_quantity),
      unit,
    ),
  )
  return sums.length > 0 ? [{ label: 'إجمالي الإنتاج', value: sums.join(' + ') }] : []
}
