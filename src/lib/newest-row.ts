import { within } from './api/time-limits'
import { getSupabase } from './supabase'
import { answerOf } from './tables'

/** A save waits no longer for it. */
const READ_MS = 5000

/** A table's row as it is stored at this moment; undefined where nobody tells soon. */
export async function newestRow<Row>(table: string, id: string) {
  const read = answerOf(getSupabase().from(table).select('*').eq('id', id).limit(1))
  const { data } = await within(READ_MS, read, () => ({ data: [] })).catch(() => ({ data: [] }))
  return data[0] as Row | undefined
}
