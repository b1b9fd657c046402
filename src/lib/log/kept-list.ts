import { oneAtATime } from '../async/one-at-a-time'
import { keyValue } from '@/platform/key-value'

/** The last `limit` entries of a list, mirrored to the phone's store so that they outlive the app. */
export function createKeptList<T>(key: string, limit: number) {
  let entries: T[] = []

  /** Resolves when the stored entries are read, and put before those that were added meanwhile. */
  const ready = keyValue
    .getItem(key)
    .then((text) => {
      const earlier: unknown = JSON.parse(text ?? '[]')
      if (Array.isArray(earlier)) entries = [...earlier, ...entries].slice(-limit)
    })
    .catch(() => undefined)

  /** When storing fails, the list in memory stays. */
  const save = oneAtATime(async () => {
    await ready
    await keyValue.setItem(key, JSON.stringify(entries)).catch(() => undefined)
  })

  return {
    ready,
    entries: (): readonly T[] => entries,
    add(entry: T) {
      entries = [...entries, entry].slice(-limit)
    },
    remove(gone: readonly T[]) {
      const removed = new Set(gone)
      entries = entries.filter((entry) => !removed.has(entry))
    },
    save,
    async clear() {
      await ready
      entries = []
      // Otherwise a save under way could store the old entries after the removal.
      await save()
      await keyValue.removeItem(key).catch(() => undefined)
    },
  }
}
