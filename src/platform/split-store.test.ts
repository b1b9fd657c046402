import { splitStore } from './split-store'

const LIMIT_BYTES = 2048

/** A store that takes short entries alone and can fail in the middle of a text. */
function createPhoneStore() {
  const entries = new Map<string, string>()
  const faults = { writesLeft: Infinity }
  const store = splitStore({
    getItem: async (key) => entries.get(key) ?? null,
    setItem: async (key, value) => {
      if (Buffer.byteLength(value) > LIMIT_BYTES) throw new Error('too long')
      if (!/^[\w.-]+$/.test(key)) throw new Error('bad key')
      if (faults.writesLeft === 0) throw new Error('the app ended')
      faults.writesLeft -= 1
      entries.set(key, value)
    },
    removeItem: async (key) => void entries.delete(key),
  })
  return { entries, faults, store }
}

const long = (letter: string) => `${letter}ترفيو🌾`.repeat(700)

test('texts of any length come back whole and leave nothing behind', async () => {
  const { entries, store } = createPhoneStore()
  for (const text of [long('a'), long('b'), 'short', '', long('c')]) {
    await store.setItem('session', text)
    expect(await store.getItem('session')).toBe(text)
  }
  await store.setItem('session', 'short')
  expect([...entries.keys()]).toEqual(['session'])
  await store.setItem('session', long('d'))
  await store.removeItem('session')
  expect(entries.size).toBe(0)
  expect(await store.getItem('session')).toBeNull()
})

test('a write that is cut off leaves the text before it', async () => {
  const { entries, faults, store } = createPhoneStore()
  await store.setItem('session', long('a'))
  faults.writesLeft = 3
  await expect(store.setItem('session', long('b'))).rejects.toThrow('the app ended')
  expect(await store.getItem('session')).toBe(long('a'))

  faults.writesLeft = Infinity
  const [, read] = await Promise.all([
    store.setItem('session', long('c')),
    store.getItem('session'),
  ])
  expect(read).toBe(long('c'))
  await store.removeItem('session')
  expect(entries.size).toBe(0)
})
