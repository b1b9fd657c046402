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

/** All care, also what was put away; `narrow` takes a part of it. */
export const readCareRows = (
  options: Parameters<typeof pagedSelect>[1],
  narrow = (query: ReturnType<typeof select>) => query,
) => pagedSelect<CareRow>(() => narrow(select()), options)

/** The care that counts: of farms that are kept, and not deleted. */
export function undeletedCare(rows: readonly CareRow[], keptFarms: readonly { id: string }[]) {
  const kept = new Set(keptFarms.map(({ id }) => id))
  return rows.filter((task) => kept.has(task.farm_id) && !isDeleted('care_task', task))
}
