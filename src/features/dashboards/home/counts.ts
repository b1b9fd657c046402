import { ApiError } from '@/lib/api'
import { today } from '@/lib/dates'
import { getSupabase } from '@/lib/supabase'
import { answerOf } from '@/lib/tables/answer-of'

/** Counts a table's live rows without fetching them. */
export const countQuery = (table: string) =>
  getSupabase().from(table).select('id', { count: 'exact', head: true }).is('archived_at', null)

type Count = ReturnType<typeof countQuery>

/** Sends the counts together; when one fails, all do. */
export async function countEach<Name extends string>(counts: Record<Name, Count>) {
  const answers = Object.entries<Count>(counts).map(async ([name, query]) => {
    const { count } = await answerOf(query, `dashboard:${name}`)
    // An answer without a body can't say what went wrong: a 404 arrives as no error and no count.
    if (count === null) throw new ApiError('')
    return [name, count]
  })
  return Object.fromEntries(await Promise.all(answers)) as Record<Name, number>
}

/** `pending` includes `latePending`, and `inProgress` includes `lateInProgress`. */
export const taskCounts = (tasks: () => Count) => ({
  late: tasks().filter('status', 'not.in', '(completed,cancelled)').lt('due_date', today()),
  pending: tasks().eq('status', 'pending'),
  latePending: tasks().eq('status', 'pending').lt('due_date', today()),
  inProgress: tasks().eq('status', 'in_progress'),
  lateInProgress: tasks().eq('status', 'in_progress').lt('due_date', today()),
  completed: tasks().eq('status', 'completed'),
})

export type TaskCounts = Record<keyof ReturnType<typeof taskCounts>, number>
