import { useSyncExternalStore } from 'react'
import { createState } from '../async/create-state'
import type { RefusedWrite } from './queued-mutation'

type Reopener = {
  matches: (write: RefusedWrite) => boolean
  open: (write: RefusedWrite) => void
}

const reopeners = createState<{ all: Reopener[] }>({ all: [] })

/**
 * Registers the form in which a refused write was entered, so that it can be opened again with all
 * its values from the list of refused writes. Returns the removal.
 */
export function registerReopen(matches: Reopener['matches'], open: Reopener['open']) {
  const reopener = { matches, open }
  reopeners.change({ all: [...reopeners.get().all, reopener] })
  return () => reopeners.change({ all: reopeners.get().all.filter((other) => other !== reopener) })
}

let reopened: RefusedWrite | undefined

/** From now on, a save with this write's method and path replaces it. Returns what ends that. */
export function beginCorrection(refused: RefusedWrite) {
  reopened = refused
  return () => {
    if (reopened === refused) reopened = undefined
  }
}

/** The row of the refused write that a new one corrects. */
export const rowToReplace = ({ method, path }: { method: string; path: string }) =>
  reopened?.method === method && reopened.path === path ? reopened.id : undefined

/** What opens a refused write in its form again; undefined when no form takes it. */
export function useReopenAction(write: RefusedWrite) {
  const { all } = useSyncExternalStore(reopeners.subscribe, reopeners.get)
  const reopener = all.find(({ matches }) => matches(write))
  return reopener && (() => reopener.open(write))
}
