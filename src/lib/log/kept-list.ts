import { keyValue } from '@/platform/key-value'

/** The last `limit` entries of a list, mirrored to the phone's store so that they outlive the app. */
export function createKeptList<T>(key: string, limit: number) {
  let entries: T[] = []
  let stored: Promise<void> | null = null
  let saving: Promise<void> | null = null
  let changed = false

  /** Reads the stored list once and puts what came meanwhile behind it. */
  const read = () =>
    (stored ??= keyValue
      .getItem(key)
      .then((text) => {
        const earlier: unknown = JSON.parse(text ?? '[]')
        if (Array.isArray(earlier) && !cleared) entries = [...earlier, ...entries].slice(-limit)
      })
      .catch(() => undefined))
  let cleared = false

  const write = async () => {
    await read()
    while (changed) {
      changed = false
      await keyValue.setItem(key, JSON.stringify(entries)).catch(() => undefined)
    }
  }

  void read()

  return {
    read,
    entries: (): readonly T[] => entries,
    add(entry: T) {
      entries = [...entries, entry].slice(-limit)
    },
    remove(gone: readonly T[]) {
      const removed = new Set(gone)
      entries = entries.filter((entry) => !removed.has(entry))
    },
    /** Stores the list as it stands once earlier entries are read; when that fails, the list in memory stays. */
    save(): Promise<void> {
      changed = true
      return (saving ??= write().finally(() => {
        saving = null
      }))
    },
    async clear() {
      cleared = true
      entries = []
      changed = false
      await saving
      await keyValue.removeItem(key).catch(() => undefined)
    },
  }
}
