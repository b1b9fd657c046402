/*
 * Runs `useWrite` with writes whose ending the test decides. The first test holds the promises
 * open so that writes overlap, then looks at which presses share a result and how long the record
 * stays busy. The second lets a write fail and counts the signals that make screens read again.
 */
import { act, renderHook } from '@testing-library/react-native'
import { makeOfflineError, makeUnansweredError } from '../api/errors'
import { subscribeToDataChanges } from '../async/data-changes'
import { useWrite } from './use-write'

type Change = { id: string; status?: string; cost?: number }

test('repeating the newest input makes no second write, repeating an older one does; the record is busy until all have ended', async () => {
  const ends: (() => void)[] = []
  const write = jest.fn(
    (change: Change) => new Promise((resolve) => ends.push(() => resolve(change))),
  )
  const { result } = await renderHook(() => useWrite(write, { record: ({ id }) => id }))
  const done = { id: 'a', status: 'done' }
  const cost = { id: 'a', cost: 50 }
  const open = { id: 'a', status: 'open' }
  // The second press equals the newest running write, so it shares that result. The last `done`
  // starts a write of its own, because `open` is the newest by then: five presses, four writes.
  const presses = [done, { ...done }, cost, open, done]

  let results: Promise<unknown>[] = []
  await act(async () => void (results = presses.map(result.current.run)))
  expect(write.mock.calls.flat()).toEqual([done, cost, open, done])

  // Ends only the first write. Three others still run under the name `a`, so the record must stay
  // busy.
  await act(async () => ends.shift()!())
  expect(result.current.isRunning('a')).toBe(true)
  await act(async () => ends.forEach((end) => end()))
  expect(result.current.isRunning('a')).toBe(false)
  expect(await Promise.all(results)).toEqual(presses.map((data) => ({ data, error: null })))
})

test.each([
  ['a refusal', new Error('السجل غير موجود'), {}, 1],
  ['a lost answer', makeUnansweredError('timeout'), {}, 1],
  ['no connection', makeOfflineError(), {}, 0],
  ['a refusal that only its writer sees', new Error('مرفوض'), { quiet: true }, 0],
])(
  'after %s the screens are read again only if that can show something new',
  async (_, failure, options, times) => {
    jest.useFakeTimers()
    const read = jest.fn()
    const stop = subscribeToDataChanges(read)
    const { result } = await renderHook(() => useWrite(() => Promise.reject(failure), options))
    await act(async () => void (await result.current.run()))
    // Time passes before `stop()`, so that a signal which comes by a timer is counted too.
    await act(() => jest.advanceTimersByTimeAsync(1000))
    stop()
    jest.useRealTimers()
    expect(read).toHaveBeenCalledTimes(times)
  },
)
