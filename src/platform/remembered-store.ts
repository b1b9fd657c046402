type TextStore = {
  getItem(key: string): Promise<string | null>
  setItem(key: string, value: string): Promise<void>
  removeItem(key: string): Promise<void>
}

/**
 * Reads each text from the store once, because decrypting takes a phone long, and every request
 * needs the session. If the store fails, the app still works until it ends: texts that can't be
 * written stay in memory, and those that can't be read count as missing.
 */
export function rememberedStore(store: TextStore): TextStore {
  const known = new Map<string, Promise<string | null>>()

  return {
    async getItem(key) {
      const text = known.get(key) ?? store.getItem(key)
      known.set(key, text)
      try {
        return await text
      } catch {
        // The next read may succeed.
        if (known.get(key) === text) known.delete(key)
        return null
      }
    },
    async setItem(key, value) {
      known.set(key, Promise.resolve(value))
      await store.setItem(key, value).catch((error: unknown) => {
        console.warn('The secure store keeps nothing:', error)
      })
    },
    async removeItem(key) {
      known.set(key, Promise.resolve(null))
      await store.removeItem(key)
    },
  }
}
