/*
 * Checks for an update once the app is ready, downloads it and reports it through a boolean. Each
 * wait has its own limit, and after each of the two the run stops if the component is gone.
 */
import { useEffect, useState } from 'react'
import { dlog } from '@/lib/log'
import { messageOf } from '@/lib/message-of'
import { isDevelopmentHost } from '@/platform/app-info'
import { keyValue } from '@/platform/key-value'
import { checkForUpdate, downloadUpdate } from '@/platform/updates'
import {
  KEY_CHECK_RUNNING,
  KEY_DOWNLOAD_RUNNING,
  KEY_LAST_UPDATE,
  KEY_UPDATE_READY,
} from '../updates/update-flags'
import { TOO_LATE, within } from '../updates/within'

const CHECK_MS = 30_000
const DOWNLOAD_MS = 60_000

/** Fetches a newer version for the next launch. Nothing restarts by itself. */
async function updateInBackground(isMounted: () => boolean, onReady: () => void) {
  try {
    // Clears both flags before the check starts; if a removal fails, the run ends in the `catch`.
    await Promise.all(
      [KEY_CHECK_RUNNING, KEY_DOWNLOAD_RUNNING].map((key) => keyValue.removeItem(key)),
    )
    dlog('OTA_AUTO_CHECK_START')
    const isAvailable = await within(CHECK_MS, checkForUpdate())
    if (!isMounted()) return
    // `TOO_LATE` is sorted out before the result is read as a yes or no.
    if (isAvailable === TOO_LATE) return dlog('OTA_CHECK_TIMEOUT')
    dlog('OTA_CHECK_DONE', { isAvailable })
    if (!isAvailable) return

    dlog('OTA_FETCH_START')
    const downloaded = await within(DOWNLOAD_MS, downloadUpdate())
    if (!isMounted()) return
    if (downloaded === TOO_LATE) return dlog('OTA_FETCH_TIMEOUT')
    dlog('OTA_FETCH_DONE')

    // `allSettled`, because a flag that can't be stored must not hide an update that is already
    // downloaded.
    await Promise.allSettled([
      keyValue.setItem(KEY_LAST_UPDATE, new Date().toISOString()),
      keyValue.setItem(KEY_UPDATE_READY, '1'),
    ])
    if (isMounted()) onReady()
  } catch (error) {
    dlog('OTA_ERROR', { msg: messageOf(error).slice(0, 200) })
  }
}

/** True once this run has downloaded an update. */
export function useBackgroundUpdate(appReady: boolean) {
  const [ready, setReady] = useState(false)
  useEffect(() => {
    // A development host never checks, so `ready` stays false there.
    if (!appReady || isDevelopmentHost) return
    let isMounted = true
    void updateInBackground(
      () => isMounted,
      () => setReady(true),
    )
    return () => {
      isMounted = false
    }
  }, [appReady])
  return ready
}
