import { type Amount, amountOf, sumOf } from '@/lib/amount'
import { usualUnitOf } from './project-types'

type Text = string | null | undefined

export type Land = { area?: Amount; unit?: Text }

/** A project's area in dunums. One has 1,000 square metres. */
export const areaInDunums = ({ area, unit }: Land) => amountOf(area) / (unit === 'sqm' ? 1000 : 1)

/** The unit that is shown for a quantity: its own, or else its project's usual one. */
export function inferStockUnit(unit: Text, type: Text) {
  if (unit && !['', '—'].includes(unit.trim())) return unit
  return type ? usualUnitOf(type) : 'وحدة'
}

/** Records may spell the kilogram in several ways, and have a dash for no unit. */
export const plainUnit = (unit: Text) =>
  (unit ?? '')
    .trim()
    .replace(/^(كجم|كغم|كيلو)$/, 'كغ')
    .replace(/^—$/, '')

/** The unit under which a quantity is added up. */
export const countedUnit = (unit: Text, type: Text) => plainUnit(inferStockUnit(unit, type))

type Quantity = { quantity: unknown; unit: Text; type: Text }

/** One sum for each unit, because kilos don't add up with crates. The first spelling is shown. */
export function sumsByUnit<Row>(rows: readonly Row[], read: (row: Row) => Quantity) {
  const quantities = rows.map(read)
  const keyOf = ({ unit, type }: Quantity) => countedUnit(unit, type)
  return [...new Set(quantities.map(keyOf))].map((key) => {
    const own = quantities.filter((quantity) => keyOf(quantity) === key)
    const { unit, type } = own[0]!
    return { unit: inferStockUnit(unit, type).trim(), sum: sumOf(own, ({ quantity }) => quantity) }
  })
}
