import type { RealtimeChannel } from '@supabase/supabase-js'
import { currentUserId } from '@/lib/account'
import { apiGet, getSupportToken } from '@/lib/api'
import { heldState } from '@/lib/held-state'
import { getSupabase } from '@/lib/supabase'
import { showNotice } from '@/platform/notifications'
import { noteLastSeen, readLastSeen } from './last-seen'
import type { AppNotification } from './notification'

type NewRow = Partial<AppNotification> & { id: string }

let open: RealtimeChannel | null = null

const arrivals = heldState({})

/** Hears of each notification that the phone announces; returns the listener's removal. */
export const subscribeToArrivals = arrivals.subscribe

async function present({ id, title, body, data }: NewRow) {
  arrivals.change({})
  await showNotice({
    title: title || 'إشعار جديد',
    body: body ?? '',
    data: { notificationId: id, ...data },
  }).catch(() => undefined)
}

async function presentInserted(userId: string, row: Partial<AppNotification>) {
  const { id } = row
  if (!id || (await readLastSeen(userId)).id === id) return
  await present({ ...row, id })
  if (row.created_at) await noteLastSeen(userId, { id, at: row.created_at })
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
          ({ new: row }) => void presentInserted(userId, row),
        )
      open = channel
      channel.subscribe()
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

  const { notifications = [] } = await apiGet<{ notifications?: AppNotification[] }>(
    '/notifications?unread=true&limit=20',
  )
  const [newest] = notifications
  if (!newest || currentUserId() !== userId) return 0

  const { at } = await readLastSeen(userId)
  const lastSeen = at ? Date.parse(at) : 0
  const unseen = notifications.filter(
    ({ read_at, created_at }) => !read_at && (!created_at || Date.parse(created_at) > lastSeen),
  )
  for (const row of unseen.reverse()) await present(row)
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
