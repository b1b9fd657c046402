/*
 * Drives the record, list, write and filter hooks through React while the test decides when each
 * server answer arrives and how far the clock moves. The hooks read through one shared query
 * client, with phone copies kept in a map and own writes in a test store. A typical test renders a
 * hook, causes something through `settle`, then checks both what is shown and how many reads were
 * sent. Copies, writes and the account are set anew before each test, because they live in modules
 * and outlast a single render.
 */
import { act, render, renderHook, waitFor } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { enterWrite, setOwnWrites } from '../../../testing/phone/own-writes'
import { setCurrentUser } from '../account'
import { emitDataChanged } from '../async/data-changes'
import {
  PausesScreenBelow,
  InView,
  RecordsProvider,
  useFilter,
  usePagedRecords,
  useRecord,
  useWrite,
} from '.'

jest.useFakeTimers()

/**
 * Jest lifts `jest.mock` calls above the imports and lets their factories use outer variables only
 * if the name begins with `mock`. The map is touched only when a cache function runs, by which
 * time it exists.
 */
const mockCopies = new Map<string, unknown>()

// The hooks and this test get the same module instance, so a write entered through `enterWrite` or
// `setOwnWrites` is the one the hooks see.
jest.mock('@/lib/offline/own-writes', () => jest.requireActual('../../../testing/phone/own-writes'))
jest.mock('../offline/cache', () => ({
  cacheGet: async (key: string) => mockCopies.get(key) ?? null,
  cacheSet: async (key: string, value: unknown) => void mockCopies.set(key, value),
}))

type Row = { id: string; name?: string }
type Answer<T> = { resolve: (value: T) => void; reject: (error: Error) => void }

/** A server whose answers the test gives one by one. */
function slowServer<T>() {
  // Reads that still wait, oldest first. `answer` and `fail` both take from the front, so a test
  // must settle reads in the order they were asked, and settling with none waiting throws.
  const asked: Answer<T>[] = []
  const ask = jest.fn(() => new Promise<T>((resolve, reject) => asked.push({ resolve, reject })))
  const answer = (value: T) => settle(() => asked.shift()!.resolve(value))
  const fail = (text: string) => settle(() => asked.shift()!.reject(new Error(text)))
  return { ask, answer, fail }
}

/**
 * Runs the cause and its consequences inside one `act`. The async advance also lets promise
 * callbacks run between timers, so chains of awaits get through before the next check.
 */
const settle = (cause: () => void, ms = 5) =>
  act(async () => {
    cause()
    await jest.advanceTimersByTimeAsync(ms)
  })

/**
 * Waits 320 ms instead of 5, so that listeners told by a timer within that span have run too.
 */
const changeData = () => settle(emitDataChanged, 320)

const wrapper = ({ children }: { children: ReactNode }) => (
  <RecordsProvider>{children}</RecordsProvider>
)

beforeEach(() => {
  mockCopies.clear()
  setOwnWrites([])
  // Without an account `useAnswer` sends no read, so each test starts signed in.
  setCurrentUser('amal')
})
// The changes that a test has announced reach its listeners before the next test begins.
afterEach(() => settle(() => setCurrentUser(null), 320))

test('a record shows only the answer to the newest read, and nothing of another account', async () => {
  const server = slowServer<string>()
  const { result, rerender } = await renderHook(
    ({ id }: { id: string }) => useRecord({ key: ['farm', id], read: server.ask }),
    { wrapper, initialProps: { id: 'a' } },
  )
  await rerender({ id: 'b' })
  // This settles the read for `a`, though `b` is on screen. The id is part of the query key, so
  // the late answer can't land in `b`.
  await server.answer('farm a')
  expect(result.current).toMatchObject({ data: undefined, loading: true })
  await server.answer('farm b')
  expect(result.current).toMatchObject({ data: 'farm b', loading: false })

  // The account leads the query key, so the same farm id is a different record for `badr` and a
  // third read begins.
  await settle(() => setCurrentUser('badr'))
  expect(result.current).toMatchObject({ data: undefined, loading: true })
  await settle(() => setCurrentUser('amal'))
  // Back as `amal`, the earlier answer is still fresh and starts no read, so the oldest waiting
  // one is the read begun as `badr`. Its answer must be kept for neither account.
  await server.answer('begun as badr, finished as amal')
  await settle(() => setCurrentUser('badr'))
  expect(result.current).toMatchObject({ data: undefined, loading: true })
})

test('a change during a load leads to one more load; a failed reload keeps what was shown', async () => {
  const server = slowServer<string>()
  const { result } = await renderHook(() => useRecord({ key: ['plan'], read: server.ask }), {
    wrapper,
  })
  await changeData()
  // The change finds the first load still running, so the second read is only queued behind it.
  expect(server.ask).toHaveBeenCalledTimes(1)
  await server.answer('old')
  await waitFor(() => expect(server.ask).toHaveBeenCalledTimes(2))
  await server.fail('API error 500')
  expect(result.current).toMatchObject({ data: 'old', error: null, loading: false })
})

test('without an answer a record shows its copy on the phone, or else an error', async () => {
  const server = slowServer<string>()
  const options = { read: server.ask, offlineCopy: { key: 'plan', seconds: 60 } }
  const first = await renderHook(() => useRecord({ key: ['first'], ...options }), { wrapper })
  await server.fail('لا يوجد اتصال بالإنترنت')
  expect(first.result.current).toMatchObject({ loading: false, error: 'لا يوجد اتصال بالإنترنت' })

  mockCopies.set('plan', { value: 'kept', began: 0, ended: 0 })
  // The first hook is still mounted and shares the copy's query, which found nothing. Since a copy
  // is stale at once, mounting the second hook looks it up again.
  const second = await renderHook(() => useRecord({ key: ['second'], ...options }), { wrapper })
  await server.fail('لا يوجد اتصال بالإنترنت')
  await waitFor(() => expect(second.result.current).toMatchObject({ data: 'kept', error: null }))
})

test('a copy that is shown beyond its time comes with the reason why nothing newer came', async () => {
  const server = slowServer<string>()
  for (const [age, expired] of [
    [50, null],
    [70, 'لا يوجد اتصال بالإنترنت'],
  ] as const) {
    // With 60 seconds allowed, a copy aged 50 gives about 50,000 ms, below 60,000, so no reason is
    // shown; one aged 70 exceeds it and carries the failure.
    const readAt = Date.now() - age * 1000
    mockCopies.set('plan', { value: 'kept', began: 0, ended: 0, readAt })
    const options = { read: server.ask, offlineCopy: { key: 'plan', seconds: 60 } }
    const { result } = await renderHook(() => useRecord({ key: [age], ...options }), { wrapper })
    await server.fail('لا يوجد اتصال بالإنترنت')
    await waitFor(() => expect(result.current).toMatchObject({ data: 'kept', expired }))
  }
})

test('a record out of view loads when it comes back into view', async () => {
  const server = slowServer<string>()
  let seen = true
  const { rerender } = await renderHook(() => useRecord({ key: ['tab'], read: server.ask }), {
    wrapper: ({ children }) => wrapper({ children: <InView value={seen}>{children}</InView> }),
  })
  await server.answer('old')
  seen = false
  await rerender(undefined)
  await changeData()
  // Out of view the query has no subscriber, so the change only marks it invalid. That mark is
  // what makes it load on return, although its answer is younger than the 30 seconds of freshness.
  expect(server.ask).toHaveBeenCalledTimes(1)
  seen = true
  await rerender(undefined)
  expect(server.ask).toHaveBeenCalledTimes(2)
})

test('a list loads page by page, and a reload begins it anew with page 0 alone', async () => {
  const pages: Record<number, Row[]> = {
    0: [{ id: '1' }, { id: '2' }],
    1: [{ id: '2' }, { id: '3' }],
  }
  const page = jest.fn(async (number: number) => ({ rows: pages[number]!, hasMore: number < 1 }))
  const { result } = await renderHook(() => usePagedRecords<Row>({ key: ['rows'], page }), {
    wrapper,
  })
  const ids = () => result.current.rows.map(({ id }) => id)
  await waitFor(() => expect(ids()).toEqual(['1', '2']))
  await act(async () => {
    // Both calls start from the same loaded list, so the second returns early and page 1 is asked
    // for once.
    await Promise.all([result.current.loadMore(), result.current.loadMore()])
  })
  // Row 2 is on both pages but is listed once.
  expect(ids()).toEqual(['1', '2', '3'])
  expect(page.mock.calls.flat()).toEqual([0, 1])

  pages[0] = [{ id: '0' }, { id: '1' }]
  await changeData()
  await waitFor(() => expect(ids()).toEqual(['0', '1']))
  expect(page.mock.calls.flat()).toEqual([0, 1, 0])
  expect(result.current.hasMore).toBe(true)
})

test('an answer that may contain an unanswered write replaces no earlier one, and is read again', async () => {
  const server = slowServer<number>()
  const applyWrite = (bags: number) => bags - 3
  const { result } = await renderHook(
    () => useRecord({ key: ['bags'], read: server.ask, applyWrite }),
    { wrapper },
  )
  await server.answer(20)
  let use!: ReturnType<typeof enterWrite>
  await settle(() => (use = enterWrite('POST', '/use')))
  // The server's 20 less the 3 bags of the waiting write.
  expect(result.current.data).toBe(17)

  await settle(use.send)
  await changeData()
  // The write was sent but not booked when this read ran, so 27 may or may not include it: the
  // true figure could be 27 or 24. The earlier 20 is kept, and 17 stays on screen.
  await server.answer(27)
  expect(result.current.data).toBe(17)
  expect(server.ask).toHaveBeenCalledTimes(2)

  await settle(use.book)
  await waitFor(() => expect(server.ask).toHaveBeenCalledTimes(3))
  await server.answer(27)
  // This read began after the booking, so its 27 already includes the write and the 3 bags aren't
  // taken off again.
  expect(result.current.data).toBe(27)
  expect(server.ask).toHaveBeenCalledTimes(3)
})

test('a record that is read every minute is not read while it is out of view', async () => {
  const read = jest.fn(async () => 1)
  let seen = true
  const { rerender } = await renderHook(
    () => useRecord({ key: ['now'], read, everyMinute: true }),
    {
      wrapper: ({ children }) => wrapper({ children: <InView value={seen}>{children}</InView> }),
    },
  )
  const pass = () => act(() => jest.advanceTimersByTimeAsync(125_000))
  await pass()
  seen = false
  await rerender(undefined)
  await pass()
  // One read on opening and one after each of the two full minutes in 125 seconds; the second pass
  // adds none.
  expect(read).toHaveBeenCalledTimes(3)
})

test('one press is one write, and a failure is returned as text', async () => {
  const server = slowServer<string>()
  const { result } = await renderHook(() =>
    useWrite((id: string) => server.ask().then((answer) => `${id} ${answer}`), {
      record: (id) => id,
      fallback: 'فشل الحفظ',
    }),
  )
  let results: unknown[] = []
  await act(async () => {
    const presses = [result.current.run('a'), result.current.run('a'), result.current.run('b')]
    // The promises can't be awaited here, because the server answers only further down.
    void Promise.all(presses).then((all) => (results = all))
  })
  expect(server.ask).toHaveBeenCalledTimes(2)
  expect(result.current.running).toBe(true)
  await server.answer('saved')
  await server.fail('')
  const saved = { data: 'a saved', error: null }
  expect(results).toEqual([saved, saved, { data: null, error: 'فشل الحفظ', refused: false }])
  expect(result.current.running).toBe(false)
})

test.each([
  ['all', 'a record of its kind was added', {}],
  ['all', 'a record of its other kind was added', { path: '/workers' }],
  ['north', 'the form still waits for its answer', { underWay: true }],
  ['north', 'it was entered before the screen was opened', { queuedAt: 1 }],
  ['north', 'it belongs to a subscriber', { body: { for_subscription_id: 's1' } }],
  ['north', 'a record was changed', { method: 'PATCH', path: '/staff/1' } as const],
  ['north', 'something else was added', { path: '/farms' }],
])('a filter shows %s when %s', async (expected, _, write) => {
  const { result } = await renderHook(() =>
    useFilter('all', { path: '/staff' }, { path: '/workers' }),
  )
  const narrow = () => act(async () => result.current[1]('north'))
  await narrow()
  // The fake clock stands still, so one millisecond more puts the entry after the opening of the
  // screen. An equal time wouldn't count as new.
  const queuedAt = Date.now() + 1
  const entered = { id: 1, method: 'POST', path: '/staff', body: {}, queuedAt, ...write } as const
  await settle(() => setOwnWrites([entered]))
  expect(result.current[0]).toBe(expected)

  await narrow()
  // Sending, booking and removal leave the time of entry alone, so a filter chosen after the reset
  // stays.
  await settle(() => setOwnWrites([{ ...entered, sentAt: 1, bookedAt: 2 }]))
  await settle(() => setOwnWrites([]))
  expect(result.current[0]).toBe('north')
})

test('a list under a sheet with its own record is not read until the sheet closes', async () => {
  const reads = { list: jest.fn(async () => 1), sheet: jest.fn(async () => 1) }
  function Reader({ name }: { name: keyof typeof reads }) {
    useRecord({ key: [name], read: reads[name] })
    return null
  }
  const screen = (open: boolean) => (
    <InView value>
      <Reader name="list" />
      <PausesScreenBelow visible={open}>
        <Reader name="sheet" />
      </PausesScreenBelow>
    </InView>
  )
  const counts = () => [reads.list.mock.calls.length, reads.sheet.mock.calls.length]
  const view = await render(screen(false), { wrapper })
  await view.rerender(screen(true))
  await changeData()
  // The sheet has loaded once and reloaded for the change, while the list beneath was only marked
  // and catches up after closing.
  expect(counts()).toEqual([1, 2])
  await view.rerender(screen(false))
  await waitFor(() => expect(counts()).toEqual([2, 2]))
})
