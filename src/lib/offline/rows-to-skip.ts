// Rows that the queue's queries leave out: their callers still wait, or their outcome isn't stored.

/** The keys of writes whose callers still wait, each with its row once it has one. */
const live = new Map<string, number | undefined>()

/** Rows whose outcome isn't stored yet, or never will be because the store failed. */
const unnoted = new Set<number>()

export const beginLive = (key: string) => void live.set(key, undefined)
export const noteLiveRow = (key: string, row: number) => void live.set(key, row)
export const endLive = (key: string) => void live.delete(key)

export const liveRows = () => [...live.values()].filter((row) => row !== undefined)

export const beginNoting = (row: number) => void unnoted.add(row)
export const endNoting = (row: number) => void unnoted.delete(row)

export const rowsToSkip = () => ({ keys: [...live.keys()], rows: [...unnoted] })
