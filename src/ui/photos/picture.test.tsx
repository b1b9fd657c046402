/*
 * Checks which address a picture is loaded from, and when one that failed is tried again. The
 * image is replaced by a plain view, whose props can be read and on which an error can be fired.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { emitDataChanged } from '@/lib/async/data-changes'
import { Picture } from './picture'

// The factory loads `View` itself because jest moves mocks above the imports.
jest.mock('expo-image', () => ({ Image: jest.requireActual('react-native').View }))
jest.mock('@/lib/settings', () => ({ settings: { apiUrl: 'https://a.test/api' } }))

test.each([
  ['/files/1.png', 'https://a.test/files/1.png'],
  ['https://b.test/1.png', 'https://b.test/1.png'],
  ['file:///1.png', 'file:///1.png'],
])('a phone finds the picture that is stored as %s', async (uri, found) => {
  await render(<Picture uri={uri} testID="picture" />)
  expect(screen.getByTestId('picture').props.source).toEqual({ uri: found })
})

test('a picture that failed to load is tried again after a while, and when the connection returns', async () => {
  jest.useFakeTimers()
  await render(<Picture uri="https://a.test/1.png" testID="picture" fallback={<Text>س</Text>} />)
  // Looks the picture up anew each time, since the fallback replaces it after an error.
  const fail = () => fireEvent(screen.getByTestId('picture'), 'error')
  const showsFallbackAfter = async (seconds: number) => {
    await act(async () => jest.advanceTimersByTime(seconds * 1000))
    return screen.queryByText('س') !== null
  }

  // 19 seconds are short of the 20 second wait; one more completes it.
  await fail()
  expect(await showsFallbackAfter(19)).toBe(true)
  expect(await showsFallbackAfter(1)).toBe(false)
  await fail()
  // Only 7 seconds pass in this round, so it is the event, not the timer, that brings the picture
  // back.
  expect(await showsFallbackAfter(6)).toBe(true)
  emitDataChanged()
  expect(await showsFallbackAfter(1)).toBe(false)
  jest.useRealTimers()
})
