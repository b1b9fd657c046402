import { useState, useSyncExternalStore } from 'react'
import { getOwnWrites, subscribeToOwnWrites } from '../offline/own-writes'
import { mayShow } from './answer'

type Kinds = readonly { path: string }[]

/**
 * When this phone last added a record of these kinds, or else when the screen was opened. The time
 * of entry counts, not that of the sending, which may come much later, nor the place in the queue:
 * a corrected write takes that of the refused one.
 */
export function useAddedAt(...kinds: Kinds) {
  const [addedAt, setAddedAt] = useState(Date.now)
  const newest = () =>
    getOwnWrites().reduce(
      (latest, write) =>
        write.method === 'POST' && kinds.some(({ path }) => path === write.path) && mayShow(write)
          ? Math.max(latest, write.queuedAt)
          : latest,
      0,
    )
  const found = useSyncExternalStore(subscribeToOwnWrites, newest, newest)
  if (found > addedAt) setAddedAt(found)
  return Math.max(found, addedAt)
}

/**
 * Replaces `useState` for a list's filter. It goes back to `all` once this phone has added a record
 * of these kinds, because the filter could hide that. The screens of accounts do this by
 * themselves, because a creation with a password isn't stored on the phone.
 */
export function useFilter<Value>(all: Value, ...kinds: Kinds) {
  const filter = useState(all)
  const addedAt = useAddedAt(...kinds)
  const [lastAddedAt, setLastAddedAt] = useState(addedAt)
  if (addedAt !== lastAddedAt) {
    setLastAddedAt(addedAt)
    filter[1](all)
  }
  return filter
}
