/*
 * Keeps for each account the id and time of the newest notification noted by a poll, under two
 * keys of the phone's store.
 */
import { keyValue } from '@/platform/key-value'

const idKey = (userId: string) => `@tarvio/notifications/lastSeenId:${userId}`
const atKey = (userId: string) => `@tarvio/notifications/lastSeenAt:${userId}`

/** The account's newest notification that the phone has shown as a notice. */
export async function readLastSeen(userId: string) {
  // If either read fails, both come back null, and the poll then starts from time 0.
  const [id, at] = await Promise.all([
    keyValue.getItem(idKey(userId)),
    keyValue.getItem(atKey(userId)),
  ]).catch(() => [null, null] as const)
  return { id, at }
}

export async function noteLastSeen(userId: string, { id, at }: { id: string; at: string }) {
  // Never rejects: a failed write doesn't fail the poll.
  await Promise.allSettled([
    keyValue.setItem(idKey(userId), id),
    keyValue.setItem(atKey(userId), at),
  ])
}
