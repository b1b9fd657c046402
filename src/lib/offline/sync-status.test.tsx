/*
 * Mounts the provider through the hook and follows its counts from empty, through two queued
 * writes of which one is refused, to a change of account.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native'
import { setCurrentUser } from '../account'
import { enqueueMutation, getPendingMutations, updateMutationStatus } from './store'
import { SyncStatusProvider, useSyncStatus } from './sync-status'

jest.mock('@/platform/database', () =>
  jest.requireActual('../../../testing/phone/platform/database'),
)
jest.mock('@/lib/log', () => ({ dlog: () => {} }))

test('counts what waits and what was refused, for whoever is signed in', async () => {
  setCurrentUser('amal')
  const { result } = await renderHook(useSyncStatus, { wrapper: SyncStatusProvider })
  expect(result.current).toMatchObject({ isSyncing: false, lastSyncAt: null, pendingCount: 0 })

  await act(async () => {
    await enqueueMutation('farms', 'update', '1', { name: 'a' })
    await enqueueMutation('farms', 'update', '2', { name: 'b' })
    const [first] = await getPendingMutations()
    // One of the two rows leaves the pending ones, so both counts must come to 1.
    await updateMutationStatus(first!.id, 'failed', 'refused')
  })
  await waitFor(() => expect(result.current).toMatchObject({ pendingCount: 1, failedCount: 1 }))

  // The provider's account subscription sets off the recount, which now covers `badr`, who has
  // queued nothing.
  await act(async () => setCurrentUser('badr'))
  await waitFor(() => expect(result.current).toMatchObject({ pendingCount: 0, failedCount: 0 }))
})
