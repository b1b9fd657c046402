import { type Amount, amountOf, roundMoney, sumOf } from '@/lib/amount'

export type ProjectData = Record<string, unknown> | null | undefined
type Entry = { date?: unknown; amount?: unknown }
export type CostEntry = Entry & { category?: string }
/** An investor may be told only what it has brought in, and not what was harvested. */
export type ProductionEntry = Entry & { quantity?: unknown; price?: unknown; unit?: string }

const entriesIn = <Kind extends Entry>(list: unknown) =>
  Array.isArray(list) ? (list as Kind[]) : []

/**
 * What was typed into a project as its costs: one by one, or the one sum that stands in for them, on
 * the day on which it was typed.
 */
export const costEntries = (data: ProjectData): CostEntry[] =>
  data?.cost_method !== 'direct' && Array.isArray(data?.costs)
    ? entriesIn(data.costs)
    : [{ amount: data?.direct_cost, date: data?.direct_cost_date }]

/** Each with the amount that it has brought in, rounded by itself, as it also stands in the lists. */
export const productionEntries = (data: ProjectData): ProductionEntry[] =>
  entriesIn<ProductionEntry>(data?.production_entries).map((entry) => ({
    ...entry,
    amount: roundMoney(amountOf(entry.amount ?? amountOf(entry.quantity) * amountOf(entry.price))),
  }))

const total = (entries: Entry[]) => sumOf(entries, ({ amount }) => amount)

export const sumProjectCosts = (data: ProjectData) => total(costEntries(data))

/** As it is stored: older projects have it in their `data`, and some have none. */
export const foundingCapitalOf = (project: { founding_capital?: Amount; data?: ProjectData }) =>
  project.founding_capital ?? (project.data?.founding_capital as Amount | undefined)

/** What a project has brought in by its own data: its priced production, or its booked revenues. */
export const sumProjectRevenue = (data: ProjectData) =>
  Array.isArray(data?.production_entries)
    ? total(productionEntries(data))
    : total(entriesIn(data?.revenues))

/** What counts beside the daily records. A herd's revenues don't: each of them has its record. */
export const projectEntrySums = (data: ProjectData) => ({
  costs: sumProjectCosts(data),
  revenue: total(productionEntries(data)),
})

/** What a project's daily records add up to. What is hidden from an investor is missing. */
export type ProjectTotals = { total_revenue?: Amount; total_costs?: Amount }

/**
 * All that a project has cost and brought in, on every screen: by its records and what was typed. A
 * herd's revenues stand in for its sales where no record tells of any.
 */
export function projectSums(data: ProjectData, totals?: ProjectTotals | null) {
  const typed = projectEntrySums(data)
  const [costs, revenue] = [amountOf(totals?.total_costs), amountOf(totals?.total_revenue)]
  return {
    costs: roundMoney(typed.costs + costs),
    revenue: revenue > 0 ? roundMoney(typed.revenue + revenue) : sumProjectRevenue(data),
  }
}
