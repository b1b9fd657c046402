import { act, renderHook, waitFor } from '@testing-library/react-native'
import { apiGet, apiPut } from '@/lib/api'
import { emitDataChanged } from '@/lib/data-changes'
import { invalidateUserNavConfig, type UserNavConfig, useUserNavConfig } from './user-nav-config'
import { useUserNavConfigAdmin } from './user-nav-config-editor'

jest.mock('@/lib/api', () => ({ apiGet: jest.fn(), apiPut: jest.fn() }))

const only = (id: string) => [{ id, visible: true }]
let stored: UserNavConfig
let reachable: boolean

beforeEach(() => {
  jest.clearAllMocks()
  stored = { client: only('contracts') }
  reachable = true
  const answer = async (change?: () => void) => {
    if (!reachable) throw new Error('offline')
    change?.()
    return { config: stored }
  }
  jest.mocked(apiGet).mockImplementation(() => answer())
  jest
    .mocked(apiPut)
    .mockImplementation(((_path: string, body: { config: UserNavConfig }) =>
      answer(() => (stored = body.config))) as typeof apiPut)
  invalidateUserNavConfig()
})

test('saving changes the edited role alone, and every reader follows', async () => {
  const reader = await renderHook(useUserNavConfig)
  const editor = await renderHook(useUserNavConfigAdmin)
  await waitFor(() => expect(editor.result.current.config).toEqual(stored))

  await act(async () => {
    const { config, setConfig } = editor.result.current
    setConfig({ ...structuredClone(config), employee: only('my_tasks') })
  })
  // Meanwhile somebody else edits another role.
  stored = { client: only('dashboard') }
  await act(async () => expect(await editor.result.current.save()).toBe(true))

  const merged = { client: only('dashboard'), employee: only('my_tasks') }
  expect(stored).toEqual(merged)
  await waitFor(() => expect(reader.result.current.config).toEqual(merged))
})

test('what did not load can not be saved, and loads when the connection returns', async () => {
  reachable = false
  const { result } = await renderHook(useUserNavConfigAdmin)
  await waitFor(() => expect(result.current.loading).toBe(false))
  await act(async () => result.current.resetRole('client'))
  await act(async () => expect(await result.current.save()).toBe(false))

  reachable = true
  await act(async () => expect(await result.current.save()).toBe(false))
  expect(apiPut).not.toHaveBeenCalled()
  await act(async () => emitDataChanged())
  await waitFor(async () => expect(await act(() => result.current.save())).toBe(true))
})
