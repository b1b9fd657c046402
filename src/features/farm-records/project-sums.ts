import { type Amount, amountOf, roundMoney, sumOf } from '@/lib/amount'

export type ProjectData = Record<string, unknown> | null | undefined
type Entry = { date?: unknown; amount?: unknown }
export type CostEntry = Entry & { category?: string }
/** An investor may be told only what it has brought in, and not what was harvested. */
export type ProductionEntry = Entry & { quantity?: unknown; price?: unknown; unit?: string }

const entriesIn = <Kind extends Entry>(list: unknown) =>
  Array.isArray(list) ? (list as Kind[]) : []

/** What was typed into a project as its costs: one by one, or the one sum that stands in for them. */
export const costEntries = (data: ProjectData): CostEntry[] =>
  data?.cost_method !== 'direct' && Array.isArray(data?.costs)
    ? entriesIn(data.costs)
    : [{ amount: data?.direct_cost }]

/** Each with the amount that it has brought in. */
export const productionEntries = (data: ProjectData): ProductionEntry[] =>
  entriesIn<ProductionEntry>(data?.production_entries).map((entry) => ({
    ...entry,
    amount: entry.amount ?? amountOf(entry.quantity) * amountOf(entry.price),
  }))

const total = (entries: Entry[]) => sumOf(entries, ({ amount }) => amount)

export const sumProjectCosts = (data: ProjectData) => total(costEntries(data))

/** What a project has brought in by its own data: its priced production, or its booked revenues. */
export const sumProjectRevenue = (data: ProjectData) =>
  Array.isArray(data?.production_entries)
    ? total(productionEntries(data))
    : total(entriesIn(data?.revenues))

/** What counts beside the daily records. A herd's revenues don't: each of them has its record. */
export const typedSums = (data: ProjectData) => ({
  costs: sumProjectCosts(data),
  revenue: total(productionEntries(data)),
})

/** A server's totals of one project. Those that are hidden from an investor are missing. */
export type ProjectTotals = {
  records_count?: number | null
  total_revenue?: Amount
  total_costs?: Amount
  /** Whether they hold what was typed into the project, and not its daily records alone. */
  counts_typed?: boolean
}

const plus = (total: Amount | undefined, typed: number) =>
  total == null && typed === 0 ? undefined : roundMoney(amountOf(total) + typed)

/** All that a project has cost and brought in, on every screen: by its records and what was typed. */
export function projectSums(data: ProjectData, totals?: ProjectTotals | null) {
  const { records_count, total_costs, total_revenue, counts_typed } = totals ?? {}
  if (![records_count, total_costs, total_revenue].some((sum) => amountOf(sum) > 0))
    return { costs: sumProjectCosts(data), revenue: sumProjectRevenue(data) }
  const typed = counts_typed ? { costs: 0, revenue: 0 } : typedSums(data)
  return { costs: plus(total_costs, typed.costs), revenue: plus(total_revenue, typed.revenue) }
}
