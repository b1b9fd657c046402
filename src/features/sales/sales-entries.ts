/*
 * Turns the sales lists and the farms' stock into entries of one shape, so that one screen can
 * list different records together. `entriesByTab` sorts the rows into tabs, and `recentEntries`
 * picks from its `all` list. `kind` tells a reader which sort of record `data` holds.
 */
import type { ProjectInventory } from '@/features/stock'
import { amountOf } from '@/lib/amount'
import { compareDates } from '@/lib/dates'
import type { Waiting } from '@/lib/records'
import { HUES } from '@/ui/colors'
import { isManualSale, type SalesOpportunity } from './opportunity'
import type { SalesContractRow, SalesLists, SalesOfferRow } from './sales-figures'

type Entry<Kind, Data> = { id: string; kind: Kind; data: Waiting<Data> }

export type SalesEntry =
  | Entry<'crm' | 'manual', SalesOpportunity>
  | Entry<'contract', SalesContractRow>
  | Entry<'offer', SalesOfferRow>

export type StockEntry = Entry<'stock', ProjectInventory>

/** The badge of each kind of entry. */
export const SOURCES = {
  crm: { label: 'فريق CRM', color: HUES.violet },
  manual: { label: 'يدوي', color: '#1e5c3b' },
  contract: { label: 'العقود', color: HUES.gold },
  offer: { label: 'العروض', color: HUES.orange },
}

/**
 * The prefix keeps ids apart in a mixed list: a contract and an offer that both have id 7 become
 * `contract:7` and `offer:7`.
 */
const asEntries = <Kind extends string, Data extends { id: string }>(kind: Kind, rows: Data[]) =>
  rows.map((data) => ({ id: `${kind}:${data.id}`, kind, data }))

/** The entries of each tab. `all` has them kind after kind, each in the order of its list. */
export function entriesByTab(lists: Required<SalesLists>, stock: ProjectInventory[]) {
  const { opportunities } = lists
  const crm = asEntries(
    'crm',
    opportunities.filter((one) => !isManualSale(one)),
  )
  const manual = asEntries('manual', opportunities.filter(isManualSale))
  const contracts = asEntries('contract', lists.contracts)
  const offers = asEntries('offer', lists.offers)
  const all: SalesEntry[] = [...crm, ...manual, ...contracts, ...offers]
  // Stock of '0.00' is left out, but -2 stays, so a negative balance is still seen.
  const inStore = stock.filter(({ current_stock }) => amountOf(current_stock) !== 0)
  return { all, crm, manual, contracts, offers, warehouse: asEntries('stock', inStore) }
}

export type SalesTab = keyof ReturnType<typeof entriesByTab>

/**
 * `filter` returns a new array, so `sort` leaves the caller's list as it was. Entries without a
 * creation date drop out first.
 */
export const recentEntries = (all: readonly SalesEntry[]) =>
  all
    .filter(({ data }) => data.created_at)
    .sort((one, other) => compareDates(other.data.created_at, one.data.created_at))
    .slice(0, 5)
