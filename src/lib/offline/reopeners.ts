import { useSyncExternalStore } from 'react'
import { createState } from '../async/create-state'

/** What a form says of one of its fields: the label, and what was typed or chosen. */
export type EnteredLine = { field: string; label: string; text: string }

/** A queued write that the server refused, as far as its form needs it. */
export type RefusedWrite = {
  id: number
  method: string
  path: string
  body: unknown
  /** What its caller noted for the screens. */
  about?: unknown
  /** What the server said. */
  error: string | null
}

/** With what the list of refused writes says besides. */
export type DescribedWrite = RefusedWrite & {
  queuedAt: number
  /** What it was to make of the record, such as «مكتمل». */
  steps: string[]
  /** What its form said of it; empty for a write that no form made. */
  entered: EnteredLine[]
  /** What the records in its path were called when it began to wait. */
  recordName: string | null
  /** The fields to which this phone has given newer values since. */
  replacedFields: string[]
  /** A sending of it got no clear answer: sending it again may book it twice. */
  mayBeBooked?: boolean
  canSendAgain: boolean
  /** It takes a step, and has more to say that holds without it. */
  canSendWithoutStep: boolean
}

/** With what the same press would have booked after it. */
export type ListedWrite = DescribedWrite & { along: DescribedWrite[] }

type Reopener = {
  matches: (write: RefusedWrite) => boolean
  open: (write: RefusedWrite) => void
}

const reopeners = createState<{ all: Reopener[] }>({ all: [] })

/**
 * Registers the form in which a refused write was entered, so that it can be opened again with all
 * its values from the list of failed writes. Returns the removal.
 */
export function registerReopen(matches: Reopener['matches'], open: Reopener['open']) {
  const reopener = { matches, open }
  reopeners.change({ all: [...reopeners.get().all, reopener] })
  return () => reopeners.change({ all: reopeners.get().all.filter((other) => other !== reopener) })
}

let reopened: RefusedWrite | undefined

/** While a refused write stands in its form again, what is saved to its path takes its place. Returns the end of that. */
export function beginCorrection(refused: RefusedWrite) {
  reopened = refused
  return () => {
    if (reopened === refused) reopened = undefined
  }
}

/** The row of the refused write that a new one puts right. */
export const rowPutRight = ({ method, path }: { method: string; path: string }) =>
  reopened?.method === method && reopened.path === path ? reopened.id : undefined

/** What opens a refused write in its form again; undefined when no form takes it. */
export function useReopenAction(write: RefusedWrite) {
  const { all } = useSyncExternalStore(reopeners.subscribe, reopeners.get)
  const reopener = all.find(({ matches }) => matches(write))
  return reopener && (() => reopener.open(write))
}
