/*
 * Tests the stored flags against an in-memory store whose contents can be read and set directly.
 */
import { keyValue, storedTexts } from '../../../testing/phone/platform/key-value'
import {
  KEY_PENDING_UPDATE_ID,
  KEY_UPDATE_READY,
  markLaunchCompleted,
  markLaunchStarted,
  migrateIfVersionChanged,
} from './update-flags'

test('another app version clears the update flags, once', async () => {
  storedTexts.clear()
  storedTexts.set(KEY_UPDATE_READY, '1').set(KEY_PENDING_UPDATE_ID, 'a').set('theirs', 'stays')
  expect(await migrateIfVersionChanged('1.6.0')).toBe(true)
  // Only the listed keys go; a foreign key stays, and the new version is written last.
  expect([...storedTexts.keys()]).toEqual(['theirs', 'safe_boot_last_app_version_v1'])

  // The version now matches, so a flag set after the first call must survive the second.
  storedTexts.set(KEY_UPDATE_READY, '1')
  expect(await migrateIfVersionChanged('1.6.0')).toBe(false)
  expect(storedTexts.get(KEY_UPDATE_READY)).toBe('1')
})

test('a launch counts as completed only at its end, and the app starts even if the store fails', async () => {
  storedTexts.clear()
  const launch = { startedAt: 'now', appVersion: '1', runtimeVersion: '1', updateId: null }
  // Completion is noted first, to show that a new start removes it.
  await markLaunchCompleted()
  await markLaunchStarted(launch)
  expect([...storedTexts]).toEqual([['safe_boot_launch_started_v1', JSON.stringify(launch)]])

  // With reads and writes failing, the calls must still resolve; a rejection would fail the test.
  jest.spyOn(keyValue, 'getItem').mockRejectedValue(new Error('full'))
  jest.spyOn(keyValue, 'setItem').mockRejectedValue(new Error('full'))
  expect(await migrateIfVersionChanged('2')).toBe(false)
  await markLaunchStarted(launch)
})
