/*
 * Runs the split store, and the remembering store around it, on a map in memory that has a phone's
 * limits. Each test starts with a fresh map and switches faults on between calls. The map's own
 * entries are checked as well as the returned texts, because parts left behind show nowhere else.
 */
import { rememberedStore } from './remembered-store'
import { splitStore } from './split-store'

const LIMIT_BYTES = 2048

/** A store that takes short entries alone and can fail in the middle of a text. */
function createPhoneStore() {
  const entries = new Map<string, string>()
  // Infinity less one is still Infinity, so writes are unlimited until a test sets a number.
  const faults = { writesLeft: Infinity, canDecrypt: true, reads: 0 }
  const store = splitStore({
    getItem: async (key) => {
      faults.reads += 1
      const entry = entries.get(key) ?? null
      // A missing entry gives null even now. The removal loop takes an error for a part that is
      // there, so it would never end if this threw for every key.
      if (entry !== null && !faults.canDecrypt) throw new Error('no such key')
      return entry
    },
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

/**
 * Seven characters of 15 bytes, 700 times: 4,900 characters make six parts of at most 900, none
 * over about 1,930 bytes.
 */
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
  // Three of the six new parts get written, but not the entry that would name them.
  faults.writesLeft = 3
  await expect(store.setItem('session', long('b'))).rejects.toThrow('the app ended')
  expect(await store.getItem('session')).toBe(long('a'))

  faults.writesLeft = Infinity
  // The read is asked for before the write is done and waits its turn. This write also clears the
  // three parts left by the failed one.
  const [, read] = await Promise.all([
    store.setItem('session', long('c')),
    store.getItem('session'),
  ])
  expect(read).toBe(long('c'))
  await store.removeItem('session')
  expect(entries.size).toBe(0)
})

test('what the phone can no longer decrypt makes way for a new text', async () => {
  const { entries, faults, store } = createPhoneStore()
  await store.setItem('session', long('a'))
  faults.canDecrypt = false
  await expect(store.getItem('session')).rejects.toThrow('no such key')
  // The unreadable entry counts as none, so the old parts stay until `removeItem` clears both
  // sets.
  await store.setItem('session', 'new')
  faults.canDecrypt = true
  expect(await store.getItem('session')).toBe('new')
  await store.removeItem('session')
  expect(entries.size).toBe(0)
})

test('each text is read once, and a store that fails keeps nobody from working', async () => {
  const { faults, store } = createPhoneStore()
  await store.setItem('session', 'a')
  const remembered = rememberedStore(store)
  faults.reads = 0
  const twice = await Promise.all([remembered.getItem('session'), remembered.getItem('session')])
  expect(twice).toEqual(['a', 'a'])
  expect(faults.reads).toBe(1)

  const afterRestart = rememberedStore(store)
  faults.canDecrypt = false
  expect(await afterRestart.getItem('session')).toBeNull()
  faults.canDecrypt = true
  // The failed read gave null, but that null wasn't remembered.
  expect(await afterRestart.getItem('session')).toBe('a')

  jest.spyOn(console, 'warn').mockImplementation()
  // 'b' never reaches the map, so the next read can only come from memory.
  faults.writesLeft = 0
  await afterRestart.setItem('session', 'b')
  expect(await afterRestart.getItem('session')).toBe('b')
  await afterRestart.removeItem('session')
  expect(await afterRestart.getItem('session')).toBeNull()
})
