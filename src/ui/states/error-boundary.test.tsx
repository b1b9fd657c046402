/*
 * Lets a child fail while it is drawn, presses the retry button of the fallback, and simulates a
 * restart that never finishes. It follows both results: the child is drawn again after the time
 * limit, and the offline store works before, during and after the attempt.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { reloadAppAsync } from 'expo'
import { Text } from 'react-native'
import { cacheGet, cacheSet } from '@/lib/offline/store'
import { openDatabase } from '@/platform/database'
import { ErrorBoundary } from './error-boundary'

jest.mock('expo', () => ({ reloadAppAsync: jest.fn() }))
jest.mock('@/lib/log', () => ({ dlog: jest.fn() }))
jest.mock('@/platform/database', () =>
  jest.requireActual('../../../testing/phone/platform/database'),
)

test('a failed part is drawn again if the app does not restart within three seconds', async () => {
  jest.useFakeTimers()
  // Silences the expected error output; it is restored at the end.
  const complaints = jest.spyOn(console, 'error').mockImplementation(() => {})
  // This opens the store first, so the restart has an open one to close.
  await cacheSet('farms', 'before', 60, 'amal')
  let found: unknown
  jest.mocked(reloadAppAsync).mockImplementation(async () => {
    // The new app opens the store while the old one's process still runs.
    const store = await openDatabase('tarvio_offline.db')
    found = await store.getFirstAsync('SELECT data FROM cache_entries')
    await store.closeAsync()
    // Never settles, so only the time limit can end the restart.
    await new Promise(() => {})
  })
  // Kept outside the component, so the next drawing can succeed.
  let broken = true
  const Part = () => {
    if (broken) throw new Error('broken')
    return <Text>المحتوى</Text>
  }
  const onError = jest.fn()
  await render(
    <>
      <Text>الجوار</Text>
      <ErrorBoundary onError={onError}>
        <Part />
      </ErrorBoundary>
    </>,
  )
  expect(onError).toHaveBeenCalledWith(new Error('broken'), expect.stringContaining('Part'))
  expect(screen.getByText('الجوار')).toBeTruthy()

  broken = false
  await fireEvent.press(screen.getByRole('button', { name: 'إعادة المحاولة' }))
  // At 2900 ms the limit of 3000 has not passed; the 200 ms below take it to 3100.
  await act(async () => jest.advanceTimersByTime(2900))
  expect(screen.queryByText('المحتوى')).toBeNull()
  await act(async () => jest.advanceTimersByTime(200))
  expect(screen.getByText('المحتوى')).toBeTruthy()
  // The entry is stored as JSON text, hence the inner quotes.
  expect(found).toEqual({ data: '"before"' })
  // Writing and reading work only if the store was opened again after the failed restart.
  await cacheSet('farms', 'after', 60, 'amal')
  expect(await cacheGet('farms', 'amal')).toBe('after')
  complaints.mockRestore()
  jest.useRealTimers()
})
