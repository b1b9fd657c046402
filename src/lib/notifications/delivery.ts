import type { RealtimeChannel } from '@supabase/supabase-js'
import { currentUserId } from '@/lib/account'
import { apiGet, getSupportToken } from '@/lib/api'
import { createState } from '../async/create-state'
import { createLimiter } from '../async/limiter'
import { withNumbersInOrder } from '../text/left-to-right'
import { getSupabase } from '@/lib/supabase'
import { showNotice } from '@/platform/notifications'
import { noteLastSeen, readLastSeen } from './last-seen'
import type { AppNotification } from './notification'

type NewRow = Partial<AppNotification> & { id: string }

let open: RealtimeChannel | null = null

const arrivals = createState({})

/** Calls the listener for each notification that the phone shows; returns what removes it. */
export const subscribeToArrivals = arrivals.subscribe

/** What was shown since the app started, because the channel and a poll may both bring a row. */
const announced = new Set<string>()

async function present({ id, title, body, data }: NewRow) {
  if (announced.has(id)) return false
  announced.add(id)
  arrivals.change({})
  await showNotice({
    title: withNumbersInOrder(title || 'إشعار جديد'),
    body: withNumbersInOrder(body),
    data: { notificationId: id, ...data },
  }).catch(() => undefined)
  return true
}

const catchUp = () => void pollAndPresentUnread().catch(() => 0)

// Opening and closing take turns: while the old channel is open, the client makes no new one.
const inTurn = createLimiter(1)

async function close() {
  if (!open) return
  const channel = open
  open = null
  await getSupabase()
    .removeChannel(channel)
    .catch(() => undefined)
}

/** Shows each of the person's notifications as it is made. */
const startRealtimeSync = (userId: string): Promise<void> =>
  inTurn(async () => {
    await close()
    try {
      const channel = getSupabase()
        .channel(`notifications:${userId}`)
        .on<AppNotification>(
          'postgres_changes',
          {
            event: 'INSERT',
            schema: 'public',
            table: 'notifications',
            filter: `user_id=eq.${userId}`,
          },
          ({ new: row }) => void (row.id && present(row).then(catchUp)),
        )
      open = channel
      // The channel joins again by itself when the connection is back.
      channel.subscribe((status) => status === 'SUBSCRIBED' && catchUp())
    } catch {
      open = null
    }
  })

export const teardownNotificationSync = (): Promise<void> => inTurn(close)

/** Whether somebody's notifications are followed, even while the phone has no connection. */
export const hasActiveSync = (): boolean => open !== null

const oneByOne = createLimiter(1)

/**
 * Shows the unread notifications since the last poll, oldest first, and returns their number. Only
 * a poll notes the last one seen, because the channel may bring a row before older ones. Throws
 * when there is no answer, so that this isn't taken for "nothing new".
 */
export const pollAndPresentUnread = (): Promise<number> =>
  oneByOne(async () => {
    const userId = currentUserId()
    // Under a support token the server would answer with somebody else's notifications.
    if (!userId || getSupportToken()) return 0

    const { notifications = [] } = await apiGet<{ notifications?: AppNotification[] }>(
      '/notifications?unread=true&limit=20',
    )
    const [newest] = notifications
    if (!newest || currentUserId() !== userId) return 0
    const { at } = await readLastSeen(userId)
    const lastSeen = at ? Date.parse(at) : 0
    let count = 0
    for (const row of [...notifications].reverse()) {
      const isLater = !row.created_at || Date.parse(row.created_at) > lastSeen
      if (!row.read_at && isLater && (await present(row))) count += 1
    }
    if (newest.created_at) await noteLastSeen(userId, { id: newest.id, at: newest.created_at })
    return count
  })

/** Run when a session begins. */
export async function initNotificationSync(userId: string): Promise<void> {
  await Promise.all([startRealtimeSync(userId), pollAndPresentUnread().catch(() => 0)])
}

/** There is no web push: notices come through the realtime channel and by polling. */
export async function registerWebPush(): Promise<void> {}
