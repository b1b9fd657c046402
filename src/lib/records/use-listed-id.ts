import { useSyncExternalStore } from 'react'
import { getOwnWrites, subscribeToOwnWrites } from '../offline/own-writes'
import { localId } from './own-rows'

/** The id under which a row is listed by now: one that was opened while it waited has got the server's. */
export function useListedId(id: string | null | undefined) {
  const listedId = () => {
    const answer = getOwnWrites().find((write) => localId(write) === id)?.answer
    const { id: stored } = (answer ?? {}) as { id?: unknown }
    return typeof stored === 'string' ? stored : id
  }
  return useSyncExternalStore(subscribeToOwnWrites, listedId, listedId)
}
