/*
 * Keeps texts in a map from `phoneMemory`. A missing key reads as null, while a stored empty text
 * comes back as it is.
 */
import { phoneMemory } from '../phone-memory'

/** The stored texts, for tests to look into. */
export const storedTexts = phoneMemory('key-value store', () => new Map<string, string>())

export const keyValue = {
  getItem: async (key: string): Promise<string | null> => storedTexts.get(key) ?? null,
  setItem: async (key: string, value: string) => void storedTexts.set(key, value),
  removeItem: async (key: string) => void storedTexts.delete(key),
}
