import type { RealtimeChannel } from '@supabase/supabase-js'
import { currentUserId } from '@/lib/account'
import { apiGet, getSupportToken } from '@/lib/api'
import { heldState } from '@/lib/held-state'
import { createLanes } from '@/lib/lanes'
import { withNumbersInOrder } from '@/lib/left-to-right'
import { getSupabase } from '@/lib/supabase'
import { showNotice } from '@/platform/notifications'
import { noteLastSeen, readLastSeen } from './last-seen'
import type { AppNotification } from './notification'

type NewRow = Partial<AppNotification> & { id: string }

let open: RealtimeChannel | null = null

const arrivals = heldState({})

/** Hears of each notification that the phone announces; returns the listener's removal. */
export const subscribeToArrivals = arrivals.subscribe

/** The channel and the polls take turns, and note here what they announced: none rings twice. */
const inTurn = createLanes(1)
const announced = new Set<string>()
const keyOf = (userId: string, { id }: NewRow) => `${userId} ${id}`

/**
 * How often the channel has joined, and with which of these times a poll has caught up. In between,
 * what came while the line was lost may still be unannounced, so a new row leaves the mark behind it.
 */
let joins = 0
let caughtUpWith = -1

async function present(userId: string, row: NewRow) {
  const { id, title, body, data } = row
  announced.add(keyOf(userId, row))
  arrivals.change({})
  await showNotice({
    title: withNumbersInOrder(title || 'إشعار جديد'),
    body: withNumbersInOrder(body ?? ''),
    data: { notificationId: id, ...data },
  }).catch(() => undefined)
}

async function presentInserted(userId: string, row: NewRow) {
  if (announced.has(keyOf(userId, row)) || (await readLastSeen(userId)).id === row.id) return
  await present(userId, row)
  if (row.created_at && caughtUpWith === joins) {
    await noteLastSeen(userId, { id: row.id, at: row.created_at })
  }
}

function catchUp() {
  joins += 1
  pollAndPresentUnread().catch(() => 0)
}

// Opening and closing take turns: two channels at once would be taken for one.
let lastStep: Promise<void> = Promise.resolve()
const afterLastStep = (step: () => Promise<void>) => (lastStep = lastStep.then(step))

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
  afterLastStep(async () => {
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
          ({ new: row }) => void (row.id && inTurn(() => presentInserted(userId, row))),
        )
      open = channel
      // It joins by itself whenever the line is back.
      channel.subscribe((status) => status === 'SUBSCRIBED' && catchUp())
    } catch {
      open = null
    }
  })

export const teardownNotificationSync = (): Promise<void> => afterLastStep(close)

/** Whether new rows reach this phone as they are made. */
export const hasActiveSync = (): boolean => open !== null

/**
 * Shows what arrived unread meanwhile, oldest first, and gives the number of notices. Throws when it
 * could not ask, so that nobody takes that for "nothing new".
 */
export async function pollAndPresentUnread(): Promise<number> {
  const userId = currentUserId()
  // Under a support token the server would answer with somebody else's notifications.
  if (!userId || getSupportToken()) return 0

  const join = joins
  const { notifications = [] } = await apiGet<{ notifications?: AppNotification[] }>(
    '/notifications?unread=true&limit=20',
  )
  if (currentUserId() !== userId) return 0
  return inTurn(async () => {
    const count = await presentUnseen(userId, notifications)
    caughtUpWith = Math.max(caughtUpWith, join)
    return count
  })
}

async function presentUnseen(userId: string, notifications: AppNotification[]) {
  const [newest] = notifications
  if (!newest) return 0
  const { at } = await readLastSeen(userId)
  const lastSeen = at ? Date.parse(at) : 0
  const unseen = notifications.filter(
    (row) =>
      !row.read_at &&
      !announced.has(keyOf(userId, row)) &&
      (!row.created_at || Date.parse(row.created_at) > lastSeen),
  )
  for (const row of unseen.reverse()) await present(userId, row)
  if (newest.created_at) {
    await noteLastSeen(userId, { id: newest.id, at: newest.created_at })
  }
  return unseen.length
}

/** Run when a session begins. */
export async function initNotificationSync(userId: string): Promise<void> {
  await Promise.all([startRealtimeSync(userId), pollAndPresentUnread().catch(() => 0)])
}

/** There is no web push: notices come through the realtime channel and by polling. */
export async function registerWebPush(): Promise<void> {}
