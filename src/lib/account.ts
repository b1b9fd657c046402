type Listener = () => void

/**
 * For whom the app is acting right now: the signed-in user, and in support mode the subscriber
 * account that is being looked at. Offline copies, waiting writes and counts belong to one account,
 * which is read here when a call begins.
 */
let userId: string | null = null
let viewedSubscription: string | null = null
const listeners = new Set<Listener>()

const announce = () => listeners.forEach((listener) => listener())

export const currentUserId = () => userId

/** A key for cached copies: the user alone, or the user looking at a subscriber account. */
export const currentAccount = () =>
  userId && viewedSubscription ? `${userId}@${viewedSubscription}` : userId

export function setCurrentUser(id: string | null) {
  if (id === userId) return
  userId = id
  announce()
}

export function setViewedSubscription(id: string | null) {
  if (id === viewedSubscription) return
  viewedSubscription = id
  announce()
}

/** Calls the listener after every change of account; returns its removal. */
export function subscribeToAccount(listener: Listener) {
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
  }
}
