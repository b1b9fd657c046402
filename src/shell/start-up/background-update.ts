import { useEffect, useState } from 'react'
import { dlog } from '@/lib/log'
import { isDevelopmentHost } from '@/platform/app-info'
import { keyValue } from '@/platform/key-value'
import { checkForUpdate, downloadUpdate } from '@/platform/updates'
import { KEY_UPDATE_READY } from '../updates/update-flags'

const CHECK_MS = 30_000
const DOWNLOAD_MS = 60_000
const TOO_LATE = Symbol('too late')

async function within<T>(ms: number, task: Promise<T>): Promise<T | typeof TOO_LATE> {
  let timer: ReturnType<typeof setTimeout> | undefined
  const limit = new Promise<typeof TOO_LATE>((resolve) => {
    timer = setTimeout(() => resolve(TOO_LATE), ms)
  })
  return Promise.race([task, limit]).finally(() => clearTimeout(timer))
}

/** Fetches a newer version for the next launch. Nothing restarts by itself. */
async function updateInBackground(isOpen: () => boolean, onReady: () => void) {
  try {
    await Promise.all(
      ['ota_check_in_progress', 'ota_download_in_progress'].map((key) => keyValue.removeItem(key)),
    )
    dlog('OTA_AUTO_CHECK_START')
    const isAvailable = await within(CHECK_MS, checkForUpdate())
    if (!isOpen()) return
    if (isAvailable === TOO_LATE) return dlog('OTA_CHECK_TIMEOUT')
    dlog('OTA_CHECK_DONE', { isAvailable })
    if (!isAvailable) return

    dlog('OTA_FETCH_START')
    const downloaded = await within(DOWNLOAD_MS, downloadUpdate())
    if (!isOpen()) return
    if (downloaded === TOO_LATE) return dlog('OTA_FETCH_TIMEOUT')
    dlog('OTA_FETCH_DONE')

    await Promise.allSettled([
      keyValue.setItem('last_successful_update', new Date().toISOString()),
      keyValue.setItem(KEY_UPDATE_READY, '1'),
    ])
    if (isOpen()) onReady()
  } catch (error) {
    const msg = error instanceof Error ? error.message : String(error)
    dlog('OTA_ERROR', { msg: msg.slice(0, 200) })
  }
}

/** True once this run has downloaded an update. */
export function useBackgroundUpdate(appReady: boolean) {
  const [ready, setReady] = useState(false)
  useEffect(() => {
    if (!appReady || isDevelopmentHost) return
    let open = true
    void updateInBackground(
      () => open,
      () => setReady(true),
    )
    return () => {
      open = false
    }
  }, [appReady])
  return ready
}
