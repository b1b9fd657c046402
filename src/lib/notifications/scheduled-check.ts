import { getSupabase } from '@/lib/supabase'
import { getSupportToken } from '@/lib/api'
import { watchForeground } from '../async/foreground'
import { keyValue } from '@/platform/key-value'

const PERIOD_MS = 3_600_000

/** Asks the server, at most hourly for each person, to make the notifications that have fallen due. */
export async function runNotificationCheck(): Promise<void> {
  if (getSupportToken()) return
  try {
    const { data } = await getSupabase().auth.getSession()
    if (!data.session) return
    const markKey = `notif_check_last_run:${data.session.user.id}`
    const mark = await keyValue.getItem(markKey)
    if (mark && /^\d+$/.test(mark) && Date.now() - Number(mark) < PERIOD_MS) return

    const { error } = await getSupabase().rpc('persist_scheduled_notifications')
    if (error) console.warn('The notification check failed:', error.message)
    else await keyValue.setItem(markKey, String(Date.now()))
  } catch (failure) {
    console.warn('The notification check failed:', failure)
  }
}

/** Runs the check on each return to the foreground; returns what ends that. */
export const subscribeNotificationCheckOnResume = () =>
  watchForeground(() => void runNotificationCheck())
