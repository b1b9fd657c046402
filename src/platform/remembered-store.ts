type TextStore = {
  getItem(key: string): Promise<string | null>
  setItem(key: string, value: string): Promise<void>
  removeItem(key: string): Promise<void>
}

/**
 * Asks the store once for each text: decrypting takes a phone long, and the session is needed for
 * every request. A phone whose store fails still works until the app ends: what can't be written
 * lives in memory, what can't be read counts as missing.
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
        // The next one to ask may have more luck.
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
