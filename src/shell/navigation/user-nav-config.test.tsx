/*
 * Tests the reader and the editor of the module configuration together against a fake server,
 * which is the stored variable behind apiGet and apiPut. A test can change stored or cut the
 * connection through reachable, and fake timers let announced data changes arrive at a chosen
 * moment.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native'
import { setCurrentUser } from '@/lib/account'
import { apiGet, apiPut } from '@/lib/api'
import { emitDataChanged } from '@/lib/async/data-changes'
import { RecordsProvider } from '@/lib/records'
import { enterWrite, setOwnWrites } from '../../../testing/phone/own-writes'
import { type UserNavConfig, useUserNavConfig } from './user-nav-config'
import { useUserNavConfigAdmin } from './user-nav-config-editor'

jest.mock('@/lib/api', () => ({ apiGet: jest.fn(), apiPut: jest.fn(), isQueued: () => false }))
jest.mock('@/lib/offline/own-writes', () => jest.requireActual('../../../testing/phone/own-writes'))
// Nothing comes from the cache, so a failed read leaves the hooks without data.
jest.mock('@/lib/offline/cache', () => ({ cacheGet: async () => null, cacheSet: async () => {} }))

jest.useFakeTimers()

const only = (id: string) => [{ id, visible: true }]
let stored: UserNavConfig
let reachable: boolean

beforeEach(() => {
  jest.clearAllMocks()
  setOwnWrites([])
  stored = { client: only('contracts') }
  reachable = true
  const answer = async (change?: () => void) => {
    // Throws before the change is made, so a failed PUT leaves stored as it was.
    if (!reachable) throw new Error('offline')
    change?.()
    return { config: stored }
  }
  jest.mocked(apiGet).mockImplementation(() => answer())
  jest.mocked(apiPut).mockImplementation(((path: string, body: { config: UserNavConfig }) =>
    answer(() => {
      stored = body.config
      enterWrite('PUT', path, body).book()
    })) as typeof apiPut)
  setCurrentUser('sara')
})

// The data changes that a test has announced arrive before the next test.
afterEach(() => act(() => jest.advanceTimersByTimeAsync(320)))

const show = () =>
  renderHook(() => ({ reader: useUserNavConfig(), editor: useUserNavConfigAdmin(true) }), {
    wrapper: RecordsProvider,
  })

const changeData = () =>
  act(async () => {
    // The timers run on inside act, so that reads started by the announcement can settle before
    // the test goes on.
    emitDataChanged()
    await jest.advanceTimersByTimeAsync(350)
  })

test('saving changes the edited role alone, and every reader follows', async () => {
  const { result } = await show()
  await waitFor(() => expect(result.current.editor.config).toEqual(stored))

  await act(async () => result.current.editor.setRole('employee', only('my_tasks')))
  // Meanwhile somebody else edits another role.
  stored = { client: only('dashboard') }
  // Saving reads the document again, so it meets the dashboard entry written meanwhile and must
  // keep it.
  await act(async () => expect((await result.current.editor.save()).error).toBeNull())

  const merged = { client: only('dashboard'), employee: only('my_tasks') }
  expect(stored).toEqual(merged)
  await waitFor(() => expect(result.current.reader.data).toEqual(merged))
})

test('a configuration that did not load can’t be edited, and loads once when the connection returns', async () => {
  reachable = false
  const { result } = await show()
  await waitFor(() => expect(result.current.editor.loading).toBe(false))
  await act(async () => result.current.editor.resetRole('client'))
  // The reset is remembered as an edit, but config stays undefined until a stored document has
  // been read.
  expect(result.current.editor.config).toBeUndefined()

  reachable = true
  await changeData()
  await waitFor(() => expect(result.current.reader.data).toEqual(stored))
  jest.mocked(apiGet).mockClear()
  // After a successful read, another announcement must not fetch again.
  await changeData()
  expect(apiGet).not.toHaveBeenCalled()
})
