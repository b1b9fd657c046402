// What the app knows of some rows of the queue and the store doesn't, or not yet.

/** By their keys, the writes whose callers wait for the first answer; with their rows once they are in line. */
const live = new Map<string, number | undefined>()

/** Rows whose outcome the store has yet to note; one that fails never does. */
const unnoted = new Set<number>()

export const beginLive = (key: string) => void live.set(key, undefined)
export const noteLiveRow = (key: string, row: number) => void live.set(key, row)
export const endLive = (key: string) => void live.delete(key)

export const liveRows = () => [...live.values()].filter((row) => row !== undefined)

export const beginNoting = (row: number) => void unnoted.add(row)
export const endNoting = (row: number) => void unnoted.delete(row)

/** Of these rows the store must not be asked. */
export const rowsToSkip = () => ({ keys: [...live.keys()], rows: [...unnoted] })
