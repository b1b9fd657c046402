import { useSyncExternalStore } from 'react'
import { getOwnWrites, subscribeToOwnWrites } from '../offline/own-writes'
import { localId } from './own-rows'

/** A row's present id. If it was opened while its creation waited, it may have got the server's id since. */
export function useListedId(id: string | null | undefined) {
  const listedId = () => {
    const answer = getOwnWrites().find((write) => localId(write) === id)?.answer
    const { id: stored } = (answer ?? {}) as { id?: unknown }
    return typeof stored === 'string' ? stored : id
  }
  return useSyncExternalStore(subscribeToOwnWrites, listedId, listedId)
}
