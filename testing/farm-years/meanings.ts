import type { DailyRecordForm } from '@/features/projects/daily/form/entry-values'
import { sumOf } from '@/lib/amount'

/** What an entry means for the farm, as somebody works it out by hand. */
export type Meaning = {
  /** None for an entry of the whole farm. */
  project?: string
  revenue?: number
  costs?: number
  /** What was harvested, milked or grown. */
  made?: number
  /** What it puts into the store, or takes out of it. */
  stock?: number
  unit?: string
  /** Bags taken from the warehouse. */
  bags?: number
  animals?: number
  /** What a phase of the establishment has cost. */
  built?: number
}

type Amount = 'revenue' | 'costs' | 'made' | 'stock' | 'bags' | 'animals' | 'built'

export const totalOf = (entries: Meaning[], amount: Amount) =>
  sumOf(entries, (entry) => entry[amount])

/** A day's work, as it stands in the form. */
export function meaningOfDay(typed: Partial<DailyRecordForm>): Meaning {
  const number = (text?: string) => Number(text || 0)
  const made = number(typed.production_quantity) || number(typed.milk_quantity)
  const sold = { sold: made, stored: 0, split: number(typed.sale_quantity) }[typed.sale_status!]
  return {
    revenue: sold * number(typed.sale_price_per_unit),
    costs: number(typed.costs_amount),
    made,
    stock: made - sold,
    unit: typed.milk_quantity ? 'لتر' : typed.nursery_item_id ? 'شتلة' : typed.production_unit,
    bags: sumOf(typed.warehouse_usages ?? [], ({ quantity }) => quantity),
    animals: (typed.birth_id ? 1 : 0) - number(typed.deaths_count),
  }
}
