import { pagedSelect } from '@/lib/fetch'
import { getSupabase } from '@/lib/supabase'
import { isUnknownColumn } from '@/lib/tables'
import { isDeleted, type Work } from './work'

export type CareRow = Work & {
  status: string | null
  farm_id: string
  assigned_to: string | null
  archived_at: string | null
  archived_with_month?: boolean
}

const COLUMNS = 'assigned_to, status, scheduled_date, farm_id, archived_at'

const select = (columns: string) =>
  getSupabase().from('monthly_care_tasks').select<string, CareRow>(columns)

/** Not every server tells a task that was put away with its month from one that was deleted. */
let tellsDeleted = true

/** All care, also what was put away; `narrow` takes a part of it. */
export async function readCareRows(
  options: Parameters<typeof pagedSelect>[1],
  narrow = (query: ReturnType<typeof select>) => query,
): Promise<CareRow[]> {
  const columns = tellsDeleted ? `${COLUMNS}, archived_with_month` : COLUMNS
  try {
    return await pagedSelect<CareRow>(() => narrow(select(columns)), options)
  } catch (failure) {
    if (!tellsDeleted || !isUnknownColumn(failure)) throw failure
    tellsDeleted = false
    return readCareRows(options, narrow)
  }
}

/** The care that counts: of farms that are kept, and not deleted. */
export function keptCare(rows: readonly CareRow[], keptFarms: readonly { id: string }[]) {
  const kept = new Set(keptFarms.map(({ id }) => id))
  return rows.filter((task) => kept.has(task.farm_id) && !isDeleted('care_task', task))
}
