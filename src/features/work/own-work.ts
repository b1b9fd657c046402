import { currentUserId } from '@/lib/account'
import { getSupportToken } from '@/lib/api'
import { assigneeIdsOf } from './assignee-ids'

type AssignedWork = { assigned_to?: string | null }

/**
 * Keeps only the person's own work, because whoever plans work also receives that of others. With
 * `includeUnassigned`, work without an assignee is everybody's.
 */
export async function ownWork<Work extends AssignedWork>(
  answer: { rows: Work[]; hasMore: boolean },
  { includeUnassigned }: { includeUnassigned: boolean },
) {
  const isOwn = (ids: string[]) => (work: Work) =>
    work.assigned_to ? ids.includes(work.assigned_to) : includeUnassigned
  const userId = currentUserId()!
  // In support mode the answer holds the viewed person's work, but `userId` is whoever views it.
  if (getSupportToken() || answer.rows.every(isOwn([userId]))) return answer
  return { ...answer, rows: answer.rows.filter(isOwn(await assigneeIdsOf(userId))) }
}
