import { getSupabase } from '@/lib/supabase'
import { answerOf } from '@/lib/tables/answer-of'

/** Work is assigned to a person's login account or to their employee's record. */
export async function assigneeIdsOf(userId: string) {
  const records = getSupabase().from('permanent_employees').select('id')
  const { data } = await answerOf(records.eq('user_id', userId).is('archived_at', null))
  return [userId, ...data.map(({ id }) => id)]
}
