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
  /** Whether they hold what was typed into the project, or its daily records alone. Few servers say. */
  counts_typed?: boolean
  /** Of them, what this phone has typed into the project since the server counted. */
  typed_revenue?: number
  typed_costs?: number
}

/** What was typed into a project before the server counted. */
function typedBefore(data: ProjectData, { typed_costs, typed_revenue }: ProjectTotals) {
  const { costs, revenue } = typedSums(data)
  return { costs: costs - amountOf(typed_costs), revenue: revenue - amountOf(typed_revenue) }
}

/** Whether the totals are known to lack what was typed: smaller ones can't hold it. */
export function lacksTyped(data: ProjectData, totals: ProjectTotals) {
  if (totals.counts_typed !== undefined) return !totals.counts_typed
  const typed = typedBefore(data, totals)
  const isTooSmall = (total: Amount | undefined, here: number | undefined, sum: number) =>
    // Not by the dust of rounding.
    total != null && amountOf(total) - amountOf(here) < sum * 0.99
  return (
    isTooSmall(totals.total_costs, totals.typed_costs, typed.costs) ||
    isTooSmall(totals.total_revenue, totals.typed_revenue, typed.revenue)
  )
}

/** What was typed into a project and is missing in its totals. In doubt it is not added a second time. */
export const missingSums = (data: ProjectData, totals: ProjectTotals) =>
  lacksTyped(data, totals) ? typedBefore(data, totals) : { costs: 0, revenue: 0 }

/** All that a project has cost and brought in, on every screen: by its records and what was typed. */
export function projectSums(data: ProjectData, totals?: ProjectTotals | null) {
  const { records_count, total_costs, total_revenue } = totals ?? {}
  if (!totals || ![records_count, total_costs, total_revenue].some((sum) => amountOf(sum) > 0))
    return { costs: sumProjectCosts(data), revenue: sumProjectRevenue(data) }
  const [missing, typed] = [missingSums(data, totals), typedSums(data)]
  const sum = (total: Amount | undefined, name: 'costs' | 'revenue') =>
    total == null ? typed[name] || undefined : roundMoney(amountOf(total) + missing[name])
  return { costs: sum(total_costs, 'costs'), revenue: sum(total_revenue, 'revenue') }
}
