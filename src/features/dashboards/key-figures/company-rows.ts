/*
 * Reads from Supabase all the rows that the breakdowns are computed from and returns them as one
 * object keyed by table. Seven tables go through QUERIES and pagedSelect; care tasks have a reader
 * of their own. All reads run in parallel.
 */
import { type CareRow, readCareRows, type Work } from '@/features/work'
import { pagedSelect } from '@/lib/tables'
import { getSupabase } from '@/lib/supabase'

type OfBranch = { branch_id: string | null }
type Task = Work & { assigned_to: string | null }
type Person = { id: string; user_id: string | null; full_name: string; role_title: string | null }

/** What the breakdowns of the key figures are computed from. */
export type CompanyRows = {
  employees: (Person & OfBranch)[]
  branches: { id: string; name: string; city: string | null }[]
  general_tasks: (Task & OfBranch)[]
  care_tasks: CareRow[]
  services: { service_type: string | null; status: string | null; farm_id: string | null }[]
  assets: { status: string | null }[]
  farms: (OfBranch & { id: string })[]
  contracts: OfBranch[]
}

/**
 * Archived rows are left out of every query built on this.
 */
const selectLive = (table: string, columns: string) =>
  getSupabase().from(table).select<string, unknown>(columns).is('archived_at', null)

/**
 * Each entry is a function, so a query is built only when pagedSelect asks for it. The keys become
 * the keys of the result, and `satisfies` rejects a missing or surplus one.
 */
const QUERIES = {
  employees: () =>
    selectLive('permanent_employees', 'id, user_id, full_name, role_title, branch_id').eq(
      'status',
      'active',
    ),
  branches: () => selectLive('branches', 'id, name, city'),
  general_tasks: () => selectLive('general_tasks', 'assigned_to, status, due_date, branch_id'),
  services: () => selectLive('agricultural_services', 'service_type, status, farm_id'),
  assets: () => selectLive('assets', 'status'),
  farms: () => selectLive('farms', 'id, branch_id'),
  contracts: () => selectLive('contracts', 'branch_id').in('status', ['active', 'signed']),
} satisfies Record<Exclude<keyof CompanyRows, 'care_tasks'>, unknown>

export async function readCompanyRows() {
  const reads = Object.entries(QUERIES).map(async ([name, query]) => [
    name,
    await pagedSelect(query, { label: `admin-kpis:${name}` }),
  ])
  // Care tasks come first so that the destructuring can split them from the [name, rows] pairs.
  // One failed read rejects the whole call, so no figures are computed from partial data.
  const [care_tasks, ...rows] = await Promise.all([
    readCareRows({ label: 'admin-kpis:care_tasks' }),
    ...reads,
  ])
  // The cast is unchecked: the column lists above must be kept in step with CompanyRows by hand.
  return { ...Object.fromEntries(rows), care_tasks } as CompanyRows
}
