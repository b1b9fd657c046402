import { amountOf } from '@/lib/amount'

type ProjectData = Record<string, unknown> | null | undefined
type Entry = { amount?: unknown; quantity?: unknown; price?: unknown }

const total = (entries: Entry[], value: (entry: Entry) => number) =>
  entries.reduce((sum, entry) => sum + value(entry), 0)

/** What a project has cost: its itemised costs, or the one sum that stands in for them. */
export const sumProjectCosts = (data: ProjectData) =>
  Array.isArray(data?.costs)
    ? total(data.costs, (entry) => amountOf(entry.amount))
    : amountOf(data?.direct_cost)

/** What a project has brought in: its priced production, or its booked revenues. */
export function sumProjectRevenue(data: ProjectData) {
  if (Array.isArray(data?.production_entries)) {
    return total(
      data.production_entries,
      (entry) => amountOf(entry.quantity) * amountOf(entry.price),
    )
  }
  return Array.isArray(data?.revenues) ? total(data.revenues, (entry) => amountOf(entry.amount)) : 0
}
