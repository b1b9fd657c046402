import { pagedSelect } from '@/lib/tables'
import { getSupabase } from '@/lib/supabase'
import { isDeleted, type Work } from './work'

export type CareRow = Work & {
  status: string | null
  farm_id: string
  assigned_to: string | null
  archived_at: string | null
}

const select = () =>
  getSupabase()
    .from('monthly_care_tasks')
    .select<string, CareRow>('assigned_to, status, scheduled_date, farm_id, archived_at')

/** All care tasks, also archived ones; `narrow` adds filters. */
export const readCareRows = (
  options: Parameters<typeof pagedSelect>[1],
  narrow = (query: ReturnType<typeof select>) => query,
) => pagedSelect<CareRow>(() => narrow(select()), options)

/** Care that is not deleted, of farms that are not archived. */
export function undeletedCare(rows: readonly CareRow[], liveFarms: readonly { id: string }[]) {
  const liveIds = new Set(liveFarms.map(({ id }) => id))
  return rows.filter((task) => liveIds.has(task.farm_id) && !isDeleted('care_task', task))
}
