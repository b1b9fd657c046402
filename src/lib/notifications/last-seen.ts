import { keyValue } from '@/platform/key-value'

export type LastSeen = { id: string | null; at: string | null }

/** The account's newest notification that was shown as a notice; given one, it is noted instead. */
export async function lastSeenNotification(userId: string, next?: LastSeen): Promise<LastSeen> {
  const idKey = `@tarvio/notifications/lastSeenId:${userId}`
  const atKey = `@tarvio/notifications/lastSeenAt:${userId}`
  try {
    if (next?.id && next.at) {
      await Promise.all([keyValue.setItem(idKey, next.id), keyValue.setItem(atKey, next.at)])
      return next
    }
    const [id, at] = await Promise.all([keyValue.getItem(idKey), keyValue.getItem(atKey)])
    return { id, at }
  } catch {
    return next ?? { id: null, at: null }
  }
}
