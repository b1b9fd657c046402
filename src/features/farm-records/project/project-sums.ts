import { type Amount, amountOf, roundMoney, sumOf } from '@/lib/amount'

export type ProjectData = Record<string, unknown> | null | undefined
type Entry = { date?: unknown; amount?: unknown }
export type CostEntry = Entry & { category?: string }
/** An investor may get only the `amount`, without what was harvested. */
export type ProductionEntry = Entry & { quantity?: unknown; price?: unknown; unit?: string }

const entriesIn = <Kind extends Entry>(list: unknown) =>
  Array.isArray(list) ? (list as Kind[]) : []

/** The costs typed into a project: one by one, or as a single sum with the day on which it was typed. */
export const costEntries = (data: ProjectData): CostEntry[] =>
  data?.cost_method !== 'direct' && Array.isArray(data?.costs)
    ? entriesIn(data.costs)
    : [{ amount: data?.direct_cost, date: data?.direct_cost_date }]

/** Each with the `amount` that it has brought in, rounded one by one, because lists show it so. */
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

/** The revenue in a project's own data: of its production entries, or else of its `revenues`. */
export const sumProjectRevenue = (data: ProjectData) =>
  Array.isArray(data?.production_entries)
    ? total(productionEntries(data))
    : total(entriesIn(data?.revenues))

/** What to add to the daily records. A herd's revenues are in them already. */
export const projectEntrySums = (data: ProjectData) => ({
  costs: sumProjectCosts(data),
  revenue: total(productionEntries(data)),
})

/** What a project's daily records add up to. An amount that is hidden from an investor is missing. */
export type ProjectTotals = { total_revenue?: Amount; total_costs?: Amount }

/**
 * A project's costs and revenue, for every screen: its daily records and the project's entries. If no
 * record has any revenue, a herd's own `revenues` count.
 */
export function projectSums(data: ProjectData, totals?: ProjectTotals | null) {
  const entries = projectEntrySums(data)
  const [costs, revenue] = [amountOf(totals?.total_costs), amountOf(totals?.total_revenue)]
  return {
    costs: roundMoney(entries.costs + costs),
    revenue: revenue > 0 ? roundMoney(entries.revenue + revenue) : sumProjectRevenue(data),
  }
}
