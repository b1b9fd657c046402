/*
 * Checks that useStatusChange ignores a press that follows another too closely, with the rights
 * and the writes mocked.
 */
import { act, renderHook } from '@testing-library/react-native'
import type { Contract } from './contract'
import { useStatusChange } from './status-actions'

const mockWrite = jest.fn(async (_contract: object, _status: string) => ({ error: null }))
jest.mock('./use-contract-rights', () => ({ useContractRights: () => ({ isClientView: false }) }))
jest.mock('./use-contracts', () => ({
  useContractWrites: () => ({ updateContractStatus: mockWrite, isMoving: () => false }),
}))

const draft = { id: 'one', status: 'draft' } as Contract

test('a double tap that sends a contract for signing does not sign it too', async () => {
  // Fake timers let the test set the exact gap between presses without waiting.
  jest.useFakeTimers()
  const { result } = await renderHook(useStatusChange)
  const press = async (status: string, thenWait: number) => {
    await act(async () => result.current.move(draft, status))
    await act(() => jest.advanceTimersByTimeAsync(thenWait))
  }
  // 'active' comes 250 ms after the first press and is dropped; 'cancelled' comes 1000 ms later
  // and is written.
  await press('pending_signature', 250)
  await press('active', 1000)
  await press('cancelled', 1000)
  expect(mockWrite.mock.calls.map(([, status]) => status)).toEqual([
    'pending_signature',
    'cancelled',
  ])
})
