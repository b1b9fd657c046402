/*
 * Keeps secrets in a map from `phoneMemory`, under another name than the plain texts. A key
 * without a secret reads as null.
 */
import { phoneMemory } from '../phone-memory'

/** The stored secrets, for tests to look into. */
export const storedSecrets = phoneMemory('secure store', () => new Map<string, string>())

export const secureStore = {
  getItem: async (key: string): Promise<string | null> => storedSecrets.get(key) ?? null,
  setItem: async (key: string, value: string) => void storedSecrets.set(key, value),
  removeItem: async (key: string) => void storedSecrets.delete(key),
}
