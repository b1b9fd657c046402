/*
 * Runs the editor's hook against a mocked API through two openings, an edit and a save. The labels
 * tell which version of a list is being looked at.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native'
import { setCurrentUser } from '@/lib/account'
import { apiGet, apiPut } from '@/lib/api'
import { RecordsProvider } from '@/lib/records'
import type { FarmTabEntry } from './default-farm-tabs'
import { useFarmPageConfigAdmin } from './use-farm-page-config'

jest.mock('@/lib/api')

const tabs = (label: string): FarmTabEntry[] => [
  { id: 'files', label, icon: 'image', visible: true },
]
/**
 * Replaces the answer for every later read, as if somebody else had saved in the meantime.
 */
const setStored = (config: object) => jest.mocked(apiGet).mockResolvedValue({ config })

test('the editor opens with what is stored now, and saving keeps what a colleague has changed since', async () => {
  setCurrentUser('u1')
  setStored({ manage: { staff: tabs('قديم') } })
  const { result, rerender } = await renderHook(useFarmPageConfigAdmin, {
    initialProps: true,
    wrapper: RecordsProvider,
  })
  const shown = () => result.current.config?.manage.staff[0]?.label
  await waitFor(() => expect(shown()).toBe('قديم'))
  // Closing and opening again has to bring a new read, not the first answer.
  await rerender(false)
  setStored({ manage: { staff: tabs('جديد') } })
  await rerender(true)
  await waitFor(() => expect(shown()).toBe('جديد'))

  await act(async () => result.current.change('manage', { investor: tabs('لي') }))
  // Changes the staff list after the editor has read it; `save` reads again and must add only the
  // investor list.
  setStored({ manage: { staff: tabs('لزميلي') } })
  await act(() => result.current.save())
  const [, body] = jest.mocked(apiPut).mock.lastCall!
  expect(body).toHaveProperty('config.manage.staff.0.label', 'لزميلي')
  expect(body).toHaveProperty('config.manage.investor.0.label', 'لي')
})
