export type TextStore = {
  getItem(key: string): Promise<string | null>
  setItem(key: string, value: string): Promise<void>
  removeItem(key: string): Promise<void>
}

/** Starts an entry that says where the parts of its value lie; no value of the app begins so. */
const MARK = '\u0001parts:'

/**
 * Keeps texts of any length in a store whose entries may hold 2,048 bytes. A longer text lies in
 * parts beside its entry. New parts never overwrite the current ones: the entry names the set that
 * counts, so a process that ends in the middle leaves the old text whole.
 */
export function splitStore(store: TextStore): TextStore {
  const partKey = (key: string, set: string, index: number) => `${key}.${set}.${index}`

  const partsNamedBy = (head: string | null) => {
    if (!head?.startsWith(MARK)) return undefined
    const [set = '', count] = head.slice(MARK.length).split(':')
    return { set, count: Number(count) }
  }

  const removeParts = async (key: string, set: string) => {
    // An entry that the phone can't decrypt any more is there all the same.
    const isThere = (part: string) =>
      store.getItem(part).then(
        (text) => text !== null,
        () => true,
      )
    for (let index = 0; await isThere(partKey(key, set, index)); index += 1) {
      await store.removeItem(partKey(key, set, index))
    }
  }

  // One operation after another, so that nobody reads a text that is half written.
  let last: Promise<unknown> = Promise.resolve()
  const inTurn = <T>(operation: () => Promise<T>): Promise<T> => {
    const result = last.then(operation)
    last = result.catch(() => undefined)
    return result
  }

  return {
    getItem: (key) =>
      inTurn(async () => {
        const head = await store.getItem(key)
        const named = partsNamedBy(head)
        if (!named) return head
        const parts = await Promise.all(
          Array.from({ length: named.count }, (_, index) =>
            store.getItem(partKey(key, named.set, index)),
          ),
        )
        return parts.includes(null) ? null : parts.join('')
      }),

    setItem: (key, value) =>
      inTurn(async () => {
        const current = partsNamedBy(await store.getItem(key).catch(() => null))?.set
        // Whole characters; in Arabic 900 of them are under 2,048 bytes.
        const parts = value.match(/[\s\S]{1,900}/gu) ?? []
        if (parts.length < 2) {
          await store.setItem(key, value)
        } else {
          const next = current === 'a' ? 'b' : 'a'
          await removeParts(key, next)
          for (const [index, part] of parts.entries()) {
            await store.setItem(partKey(key, next, index), part)
          }
          await store.setItem(key, `${MARK}${next}:${parts.length}`)
        }
        if (current !== undefined) await removeParts(key, current)
      }),

    removeItem: (key) =>
      inTurn(async () => {
        await store.removeItem(key)
        await removeParts(key, 'a')
        await removeParts(key, 'b')
      }),
  }
}
