/*
 * Drives the announcer with fake timers and three listeners: one that throws, one that leaves and
 * one that stays.
 */
import { emitDataChanged, subscribeToDataChanges } from './data-changes'

test('a burst of changes is announced once, to every listener that is left', () => {
  jest.useFakeTimers()
  const report = jest.spyOn(console, 'error').mockImplementation(() => {})
  const told: string[] = []
  subscribeToDataChanges(() => {
    throw new Error('broken screen')
  })
  const leave = subscribeToDataChanges(() => told.push('gone'))
  subscribeToDataChanges(() => told.push('here'))
  for (let call = 0; call < 3; call++) {
    emitDataChanged()
    // One millisecond short of the quiet time, so the next call restarts the wait before anything
    // is announced.
    jest.advanceTimersByTime(299)
  }
  leave()
  expect(told).toEqual([])
  jest.advanceTimersByTime(1)
  expect(told).toEqual(['here'])
  expect(report).toHaveBeenCalledTimes(1)
})
