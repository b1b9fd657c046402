/*
 * Tests the remembering wrapper against a fake store whose calls fail while a flag is set.
 */
import { rememberedStore } from './remembered-store'

test('each text is read once, and the app still works when the store fails', async () => {
  let isFailing = false
  const entries = new Map([['session', 'a']])
  const whileWell = <T>(operate: () => T) =>
    jest.fn(async () => {
      if (isFailing) throw new Error('no such key')
      return operate()
    })
  const store = {
    getItem: whileWell(() => entries.get('session') ?? null),
    setItem: whileWell(() => {}),
    removeItem: whileWell(() => {}),
  }
  const remembered = rememberedStore(store)
  // The second read starts before the first ends, so both must share one promise.
  const twice = await Promise.all([remembered.getItem('session'), remembered.getItem('session')])
  expect(twice).toEqual(['a', 'a'])
  expect(store.getItem).toHaveBeenCalledTimes(1)

  // A new wrapper remembers nothing yet, so its first read reaches the failing store.
  const afterRestart = rememberedStore(store)
  isFailing = true
  expect(await afterRestart.getItem('session')).toBeNull()
  isFailing = false
  expect(await afterRestart.getItem('session')).toBe('a')

  jest.spyOn(console, 'warn').mockImplementation()
  isFailing = true
  await afterRestart.setItem('session', 'b')
  // The fake never changes its entries, so "b" here, and null after the removal, can only come
  // from the wrapper's memory.
  expect(await afterRestart.getItem('session')).toBe('b')
  isFailing = false
  await afterRestart.removeItem('session')
  expect(await afterRestart.getItem('session')).toBeNull()
})
