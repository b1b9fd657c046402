import { act, renderHook } from '@testing-library/react-native'
import { useWrite } from './use-write'

type Change = { id: string; status?: string; cost?: number }

test('only a repeat of the newest input shares a result; the record is busy until all have ended', async () => {
  const ends: (() => void)[] = []
  const write = jest.fn(
    (change: Change) => new Promise((resolve) => ends.push(() => resolve(change))),
  )
  const { result } = await renderHook(() => useWrite(write, { record: ({ id }) => id }))
  const done = { id: 'a', status: 'done' }
  const cost = { id: 'a', cost: 50 }
  const open = { id: 'a', status: 'open' }
  const presses = [done, { ...done }, cost, open, done]

  let results: Promise<unknown>[] = []
  await act(async () => void (results = presses.map(result.current.run)))
  expect(write.mock.calls.flat()).toEqual([done, cost, open, done])

  await act(async () => ends.shift()!())
  expect(result.current.isRunning('a')).toBe(true)
  await act(async () => ends.forEach((end) => end()))
  expect(result.current.isRunning('a')).toBe(false)
  expect(await Promise.all(results)).toEqual(presses.map((data) => ({ data, error: null })))
})
