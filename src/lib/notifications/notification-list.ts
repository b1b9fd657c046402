import { withRetry } from '@/lib/api'
import { compareDates } from '@/lib/dates'
import { extractError } from '@/lib/errors'
import { createState } from '../async/create-state'
import { oneAtATime } from '../async/one-at-a-time'
import { getSupabase } from '@/lib/supabase'
import type { AppNotification } from './notification'

const LIMIT = 100

type Change = (rows: AppNotification[]) => AppNotification[]

const table = () => getSupabase().from('notifications')

/** Unread ones first, the newest at the top; then the others, the last read first. */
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
 * A person's notifications. The list shows at once that one was marked or deleted. If the server
 * refused that, the next load brings it back as it was. A load that fails changes nothing.
 */
export function createNotificationList(userId: string | null) {
  const list = createState({
    notifications: [] as AppNotification[],
    isLoading: userId !== null,
    error: null as string | null,
  })

  /** Changes that the server hasn't answered yet. Each load applies them to its rows. */
  const underWay = new Set<Change>()
  let loadsBegun = 0
  let mayLackUnread = false

  const refresh = oneAtATime(async () => {
    if (!userId) return
    loadsBegun += 1
    list.change({ isLoading: true, error: null })
    try {
      const rows = await withRetry(() => readNotifications(userId))
      mayLackUnread = rows.length === LIMIT && !rows.at(-1)!.read_at
      const notifications = [...underWay].reduce((changed, change) => change(changed), rows)
      list.change({ notifications, isLoading: false })
    } catch (failure) {
      const error = extractError(failure, 'خطأ في تحميل الإشعارات')
      list.change({ isLoading: false, error })
    }
  })

  async function write(change: Change, sent: PromiseLike<unknown>) {
    const wasLoading = list.get().isLoading
    const loadsBefore = loadsBegun
    list.change({ notifications: change(list.get().notifications) })
    underWay.add(change)
    await sent
    underWay.delete(change)
    // A load at the same time may have read the rows before the change. And a list that was cut off at
    // `LIMIT` now has room for more unread ones.
    if (wasLoading || loadsBegun > loadsBefore || mayLackUnread) void refresh()
  }

  return {
    ...list,
    userId,
    refresh,

    async markRead(id: string) {
      const read_at = new Date().toISOString()
      await write(
        (rows) => rows.map((row) => (row.id === id ? { ...row, read_at } : row)),
        table().update({ read_at }).eq('id', id),
      )
    },

    /** A notification that comes meanwhile stays unread, because nobody has seen it. */
    async markAllRead() {
      const times = list.get().notifications.map(({ created_at }) => created_at)
      const newest = times.sort(compareDates).at(-1)
      if (!userId || !newest) return
      const read_at = new Date().toISOString()
      const isMeant = (row: AppNotification) =>
        !row.read_at && compareDates(row.created_at, newest) <= 0
      await write(
        (rows) => rows.map((row) => (isMeant(row) ? { ...row, read_at } : row)),
        table()
          .update({ read_at })
          .eq('user_id', userId)
          .is('read_at', null)
          .lte('created_at', newest),
      )
    },

    async deleteNotification(id: string) {
      await write((rows) => rows.filter((row) => row.id !== id), table().delete().eq('id', id))
    },
  }
}
