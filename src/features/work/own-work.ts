import { currentUserId } from '@/lib/account'
import { getSupportToken } from '@/lib/api'
import { assigneeIdsOf } from './assignee-ids'

type Given = { assigned_to?: string | null }

/**
 * Of an answer, what is the person's own to do: whoever also plans work may have got that of others
 * with it. `includeUnassigned` says whether work without an assignee is everybody's.
 */
export async function ownWork<Work extends Given>(
  answer: { rows: Work[]; hasMore: boolean },
  { includeUnassigned }: { includeUnassigned: boolean },
) {
  const isOwn = (ids: string[]) => (work: Work) =>
    work.assigned_to ? ids.includes(work.assigned_to) : includeUnassigned
  const userId = currentUserId()!
  // In support mode the answer is that of the person who is being viewed.
  if (getSupportToken() || answer.rows.every(isOwn([userId]))) return answer
  return { ...answer, rows: answer.rows.filter(isOwn(await assigneeIdsOf(userId))) }
}
