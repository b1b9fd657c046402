import { useState, useSyncExternalStore } from 'react'
import { getOwnWrites, subscribeToOwnWrites } from '../offline/own-writes'
import { mayShow } from './answer'

type Kinds = readonly { path: string }[]

/**
 * When this phone last added a record of these kinds, or else when the screen was opened. By the time
 * of entry: a write that waited is sent later, and may take over the row of an older one.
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
 * In place of `useState` for whatever narrows a list: goes back to `all` once this phone has added a
 * record of these kinds, which would else seem lost behind it. The phone keeps no creation that holds a
 * password: the screens of accounts do the same by themselves.
 */
export function useFilter<Value>(all: Value, ...kinds: Kinds) {
  const filter = useState(all)
  const addedAt = useAddedAt(...kinds)
  const [shownSince, setShownSince] = useState(addedAt)
  if (addedAt !== shownSince) {
    setShownSince(addedAt)
    filter[1](all)
  }
  return filter
}
