/*
 * Drives the hook with a load function whose promises the test settles by hand, so that every
 * state between request and answer can be checked. Signals and `refresh` set off the reloads; the
 * tests tell the ones that show loading and failure from the quiet ones.
 */
import { act, renderHook } from '@testing-library/react-native'
import { emitDataChanged } from '@/lib/data-changes'
import { useFetchWithRetry } from './use-fetch-with-retry'

/** A loading function whose loads end when the test says so. */
function createSource() {
  const loads: { resolve(value: string): void; reject(failure: unknown): void }[] = []
  const load = () =>
    new Promise<string>((resolve, reject) => {
      // Runs as soon as `load` is called, so the length of `loads` counts the loads begun,
      // answered or not.
      loads.push({ resolve, reject })
    })
  return { load, loads, last: () => loads[loads.length - 1]! }
}

beforeEach(() => jest.useFakeTimers())

const signal = () =>
  act(async () => {
    emitDataChanged()
    await jest.advanceTimersByTimeAsync(300)
  })

test('a failure shows until there is data, and again when somebody refreshes', async () => {
  const source = createSource()
  const { result } = await renderHook(() =>
    useFetchWithRetry(source.load, { subscribeToChanges: true }),
  )
  expect(result.current).toMatchObject({ data: null, loading: true, error: null })

  // The message is a number, so the hook falls back to its `errorMessage`.
  await act(async () => source.last().reject({ message: 7 }))
  expect(result.current).toMatchObject({
    loading: false,
    error: 'فشل تحميل البيانات. يرجى المحاولة مجدداً.',
  })

  // The failure set `isAsked` again, so even a signal's reload shows loading and clears the error.
  await signal()
  expect(result.current).toMatchObject({ loading: true, error: null })
  await act(async () => source.last().resolve('first'))
  expect(result.current).toMatchObject({ data: 'first', loading: false })

  // Once 'first' has loaded, a signal's reload is quiet: neither its loading nor its failure
  // shows.
  await signal()
  expect(result.current.loading).toBe(false)
  await act(async () => source.last().reject(new Error('gone')))
  expect(result.current).toMatchObject({ data: 'first', loading: false, error: null })

  await act(async () => void result.current.refresh())
  expect(result.current.loading).toBe(true)
  await act(async () => source.last().reject(new Error('gone')))
  expect(result.current).toMatchObject({ data: 'first', loading: false, error: 'gone' })
})

test('a signal during a load leads to one more load, whose answer shows', async () => {
  const source = createSource()
  const { result } = await renderHook(() =>
    useFetchWithRetry(source.load, { subscribeToChanges: true }),
  )
  // Both signals fall into the first load and together cause a single reload after it.
  await signal()
  await signal()
  expect(source.loads).toHaveLength(1)
  await act(async () => source.last().resolve('old'))
  expect(source.loads).toHaveLength(2)
  await act(async () => source.last().resolve('new'))
  expect(result.current.data).toBe('new')
  expect(source.loads).toHaveLength(2)
})
