/*
 * Reads one page of farms from the API, then fills in what the cards need: branch, investor and
 * number of projects. The three lookups depend on the farms of that page but not on each other, so
 * they run together. Each of them tolerates a failed answer, so the list still appears with less
 * detail.
 */
import { apiGet } from '@/lib/api'
import { getSupabase } from '@/lib/supabase'
import type { Farm, ListedFarm } from './farm'
import type { FarmFilters } from './farm-filters'

/** One page of the farm list, with the names and counts that a card shows beside the record. */
export async function readFarmPage(page: number, filters: FarmFilters) {
  const answer = await apiGet<{ data?: Farm[]; hasMore?: boolean }>(
    `/farms?${farmQuery(page, filters)}`,
  )
  const farms = answer.data ?? []
  const [branches, investors, projectCounts] = await Promise.all([
    readBranches(farms),
    readInvestors(farms),
    countProjects(farms),
  ])
  // What the server sent along wins over the lookups. `project_count` stays undefined if counting
  // failed, while a farm without a row in a successful count gets 0.
  const rows: ListedFarm[] = farms.map((farm) => ({
    ...farm,
    branch: farm.branch ?? branches.get(farm.branch_id ?? '') ?? null,
    investor: farm.investor ?? investors.get(farm.investor_id ?? '') ?? null,
    project_count: projectCounts && (projectCounts.get(farm.id) ?? 0),
  }))
  return { rows, hasMore: answer.hasMore ?? false }
}

function farmQuery(page: number, filters: FarmFilters) {
  const query = new URLSearchParams({ page: String(page) })
  // Leaves out undefined and empty values but sends anything else as it stands, so "all" must have
  // been removed before, as `activeFilters` does.
  const add = (name: string, value: string | undefined) => value && query.set(name, value)
  add('search', filters.search)
  add('branch_id', filters.branchId)
  add('investor_id', filters.investorId)
  add('status', filters.status)
  add('flow_type', filters.flowType)
  return query
}

type ById<T> = Map<string, T>

const distinct = (ids: (string | null)[]) => [...new Set(ids.filter((id) => id !== null))]

/** The branches that the server did not send along. A failed read leaves the names out. */
async function readBranches(farms: Farm[]): Promise<ById<{ id: string; name: string }>> {
  // Farms that already carry their branch give null, which `distinct` drops. If no id remains, no
  // query is sent.
  const ids = distinct(farms.map((farm) => (farm.branch ? null : farm.branch_id)))
  if (ids.length === 0) return new Map()
  const { data } = await getSupabase().from('branches').select('id, name, code').in('id', ids)
  return new Map(data?.map((branch) => [branch.id, branch]))
}

async function readInvestors(farms: Farm[]): Promise<ById<{ id: string; full_name: string }>> {
  // One farm with an investor id but no investor is enough to fetch the customers; otherwise the
  // request is spared.
  if (!farms.some((farm) => farm.investor_id && !farm.investor)) return new Map()
  const answer = await apiGet<{ data?: { id: string; full_name: string }[] }>('/customers').catch(
    () => null,
  )
  return new Map(answer?.data?.map((customer) => [customer.id, customer]))
}

/** How many live projects each farm has; undefined when they could not be counted. */
async function countProjects(farms: Farm[]): Promise<ById<number> | undefined> {
  // Without farms there is nothing to count, and no row that would show the result.
  if (farms.length === 0) return undefined
  const { data } = await getSupabase()
    .from('farm_projects')
    .select('farm_id')
    .in('farm_id', distinct(farms.map((farm) => farm.id)))
    .is('archived_at', null)
  if (!data) return undefined
  const counts = new Map<string, number>()
  // Each row is one project, so the rows f1, f1, f2 give f1 → 2 and f2 → 1. Farms without live
  // projects don't appear in the map.
  data.forEach(({ farm_id }) => counts.set(farm_id, (counts.get(farm_id) ?? 0) + 1))
  return counts
}
