import { withRetry } from '@/lib/api'
import { extractError } from '@/lib/errors'
import { heldState } from '@/lib/held-state'
import { oneAtATime } from '@/lib/one-at-a-time'
import { getSupabase } from '@/lib/supabase'
import type { AppNotification } from './notification'

const LIMIT = 100

const table = () => getSupabase().from('notifications')

/** Unread ones first, then the ones that were read, the latest first. */
async function readNotifications(userId: string): Promise<AppNotification[]> {
  const { data, error } = await table()
    .select('id, type, title, body, data, read_at, created_at')
    .eq('user_id', userId)
    .order('read_at', { ascending: false, nullsFirst: true })
    .order('created_at', { ascending: false })
    .limit(LIMIT)
    .retry(false)
  if (error) throw error
  return data
}

/**
 * A person's notifications. What is marked or deleted shows at once; the next load tells the truth,
 * and one that fails leaves them standing.
 */
export function createNotificationList(userId: string | null) {
  const list = heldState({
    notifications: [] as AppNotification[],
    isLoading: userId !== null,
    error: null as string | null,
  })

  let loadsBegun = 0
  const refresh = oneAtATime(async () => {
    if (!userId) return
    loadsBegun += 1
    list.change({ isLoading: true, error: null })
    try {
      const notifications = await withRetry(() => readNotifications(userId))
      list.change({ notifications, isLoading: false })
    } catch (failure) {
      const error = extractError(failure, 'خطأ في تحميل الإشعارات')
      list.change({ isLoading: false, error })
    }
  })

  const changeRows = (change: (rows: AppNotification[]) => AppNotification[]) =>
    list.change({ notifications: change(list.get().notifications) })

  const write = async (change: PromiseLike<unknown>) => {
    const wasLoading = list.get().isLoading
    const loadsBefore = loadsBegun
    await change
    // What was read meanwhile may not hold the change yet.
    if (wasLoading || loadsBegun > loadsBefore) void refresh()
  }

  return {
    ...list,
    userId,
    refresh,

    async markRead(id: string) {
      const read_at = new Date().toISOString()
      changeRows((rows) => rows.map((row) => (row.id === id ? { ...row, read_at } : row)))
      await write(table().update({ read_at }).eq('id', id))
    },

    async markAllRead() {
      const read_at = new Date().toISOString()
      changeRows((rows) => rows.map((row) => (row.read_at ? row : { ...row, read_at })))
      if (!userId) return
      await write(table().update({ read_at }).eq('user_id', userId).is('read_at', null))
    },

    async deleteNotification(id: string) {
      changeRows((rows) => rows.filter((row) => row.id !== id))
      await write(table().delete().eq('id', id))
    },
  }
}
