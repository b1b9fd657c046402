import { type Amount, amountOf, sumOf } from '@/lib/amount'
import { usualUnitOf } from './project-types'

type Text = string | null | undefined

export type Land = { area?: Amount; unit?: Text }

/** A project's area in dunums; in square metres a thousandth of what was typed. */
export const areaInDunums = ({ area, unit }: Land) => amountOf(area) / (unit === 'sqm' ? 1000 : 1)

/** The unit that is shown for a quantity; one that names none has its project's usual unit. */
export function inferStockUnit(unit: Text, type: Text) {
  if (unit && !['', '—'].includes(unit.trim())) return unit
  return type ? usualUnitOf(type) : 'وحدة'
}

/** People write the kilogram in several ways. */
export const plainUnit = (unit: Text) =>
  (unit ?? '')
    .trim()
    .replace(/^(كجم|كغم|كيلو)$/, 'كغ')
    .replace(/^—$/, '')

/** Under which unit a quantity is counted. */
export const countedUnit = (unit: Text, type: Text) => plainUnit(inferStockUnit(unit, type))

type Quantity = { quantity: unknown; unit: Text; type: Text }

/** Kilos and crates don't add up: each unit has its sum, under the name that stands there first. */
export function sumsByUnit<Row>(rows: readonly Row[], read: (row: Row) => Quantity) {
  const quantities = rows.map(read)
  const keyOf = ({ unit, type }: Quantity) => countedUnit(unit, type)
  return [...new Set(quantities.map(keyOf))].map((key) => {
    const own = quantities.filter((quantity) => keyOf(quantity) === key)
    const { unit, type } = own[0]!
    return { unit: inferStockUnit(unit, type).trim(), sum: sumOf(own, ({ quantity }) => quantity) }
  })
}
