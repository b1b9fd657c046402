/*
 * Takes an update from search to download and keeps what the card shows about it. A status moves
 * from 'IDLE' through checking and downloading to 'READY_TO_APPLY', or to a failure that leads
 * back to 'IDLE'. The result of a download is also kept in the store, so a card mounted later in
 * the same run finds it again. Searching and downloading share one busy mark and can't overlap
 * while it is set.
 */
import { useEffect, useRef, useState } from 'react'
import { dlog } from '@/lib/log'
import { messageOf } from '@/lib/message-of'
import { keyValue } from '@/platform/key-value'
import { checkForUpdate, downloadUpdate, runningUpdate } from '@/platform/updates'
import { APP_VERSION } from './app-version'
import { useOta } from './ota-context'
import {
  KEY_CHECK_RUNNING,
  KEY_DOWNLOAD_RUNNING,
  KEY_LAST_UPDATE,
  KEY_PENDING_UPDATE_ID,
  KEY_UPDATE_READY,
} from './update-flags'
import { TOO_LATE, within } from './within'

type UpdateStatus =
  | 'IDLE'
  | 'CHECKING'
  | 'NO_UPDATE'
  | 'UPDATE_AVAILABLE'
  | 'DOWNLOADING'
  | 'DOWNLOAD_FAILED'
  | 'FAILED'
  | 'READY_TO_APPLY'
  | 'APPLIED_NEXT_LAUNCH'

const CHECK_MS = 30_000
const DOWNLOAD_MS = 90_000
const NO_UPDATE_SHOWN_MS = 4000

const messages = {
  checkTooLate: 'البحث عن التحديث استغرق وقتاً طويلاً — تحقّق من اتصال الإنترنت وحاول مرة أخرى',
  otherBuild: 'إصدار التطبيق المثبَّت لا يدعم هذا التحديث — يرجى تحديث التطبيق من متجر التطبيقات',
  checkFailed: 'تعذّر البحث عن تحديث، حاول لاحقاً',
  downloadTooLate: 'تعذّر تنزيل التحديث، حاول لاحقاً',
  downloadFailed: 'حدث خطأ أثناء تنزيل التحديث، حاول لاحقاً',
}

/** Only the text of the service's error shows that an update was made for another build. */
const isForOtherBuild = (text: string) => /runtime.?version|no compatible update/i.test(text)

/**
 * The cut text goes to the log and, for a search, is also what the pattern above is tested on.
 */
const textOf = (failure: unknown) => messageOf(failure).slice(0, 200)

/**
 * Failures are swallowed so that cleaning up can't replace the result or error of the task before
 * it.
 */
const forget = (key: string) => keyValue.removeItem(key).catch(() => {})

export const runtimeVersion = runningUpdate.runtimeVersion ?? APP_VERSION
export const channel = runningUpdate.channel ?? '—'

/** The update that was downloaded earlier in this run, if any; its id is null if unknown. */
async function findWaitingUpdate() {
  const [ready, id] = await Promise.all([
    keyValue.getItem(KEY_UPDATE_READY),
    keyValue.getItem(KEY_PENDING_UPDATE_ID),
  ])
  // The ready flag decides; a stored id without it counts for nothing.
  if (ready !== '1') return null
  // The null test matters when the running update has no id either: null would equal null, and a
  // waiting update with an unknown id would be taken for the running one.
  if (id === null || id !== runningUpdate.id) return { id }
  // This update is running already, so the flags were left by an earlier run.
  await Promise.all([forget(KEY_UPDATE_READY), forget(KEY_PENDING_UPDATE_ID)])
  dlog('OTA_APPLIED_DETECTED_ON_MOUNT', { updateId: id })
  return null
}

/** The search for an update and its download, by the person's buttons. Nothing restarts the app. */
export function useUpdateCheck() {
  const { bootDecision, appReady, backgroundUpdateReady } = useOta()
  const enabled = appReady && bootDecision === 'normal'
  const [{ status, message }, setShown] = useState<{ status: UpdateStatus; message?: string }>({
    status: 'IDLE',
  })
  const [pendingId, setPendingId] = useState<string | null>(null)
  // A ref changes at once, so a second press is refused even before the next drawing.
  const busy = useRef(false)

  const show = (next: UpdateStatus, why?: string) => setShown({ status: next, message: why })

  // Setting state while drawing makes React draw again at once, and the test for 'IDLE' ends the
  // loop. It also means that each return to 'IDLE' shows the background update again.
  if (backgroundUpdateReady && status === 'IDLE') show('READY_TO_APPLY')

  useEffect(() => {
    findWaitingUpdate().then(
      (waiting) => {
        if (!waiting) return
        setPendingId(waiting.id)
        // Reading the store takes time. If a search has begun meanwhile, its status stays and only
        // the id is added.
        setShown((now) => (now.status === 'IDLE' ? { status: 'READY_TO_APPLY' } : now))
      },
      () => {},
    )
  }, [])

  useEffect(() => {
    if (status !== 'NO_UPDATE') return
    const timer = setTimeout(() => setShown({ status: 'IDLE' }), NO_UPDATE_SHOWN_MS)
    return () => clearTimeout(timer)
  }, [status])

  /** Runs one task of the update service at a time, marked in the store meanwhile. */
  const run = async <T>(marker: string, limit: number, task: () => Promise<T>) => {
    // Set before the first `await`, so no other press can slip in between.
    busy.current = true
    try {
      // If the marker can't be written, the task doesn't start and the caller shows a failure.
      await keyValue.setItem(marker, '1')
      // Without `await` here, the `finally` block would clear the marker and the busy mark while
      // the task was still running.
      return await within(limit, task())
    } finally {
      await forget(marker)
      busy.current = false
    }
  }

  const check = async () => {
    if (!enabled || busy.current) return
    show('CHECKING')
    dlog('OTA_MANUAL_CHECK_START', { runtimeVersion, channel })
    try {
      const isAvailable = await run(KEY_CHECK_RUNNING, CHECK_MS, checkForUpdate)
      // Must come before the choice below: TOO_LATE is a symbol and so truthy, and would pass for
      // an available update.
      if (isAvailable === TOO_LATE) {
        dlog('OTA_MANUAL_CHECK_TIMEOUT')
        show('FAILED', messages.checkTooLate)
        return
      }
      dlog('OTA_MANUAL_CHECK_DONE', { isAvailable })
      dlog(isAvailable ? 'OTA_UPDATE_AVAILABLE' : 'OTA_NO_UPDATE')
      show(isAvailable ? 'UPDATE_AVAILABLE' : 'NO_UPDATE')
    } catch (failure) {
      const msg = textOf(failure)
      dlog('OTA_FETCH_ERROR', { msg })
      show('FAILED', isForOtherBuild(msg) ? messages.otherBuild : messages.checkFailed)
    }
  }

  const download = async () => {
    if (!enabled || busy.current || status !== 'UPDATE_AVAILABLE') return
    dlog('OTA_DOWNLOAD_BUTTON_PRESSED')
    show('DOWNLOADING')
    dlog('OTA_FETCH_START')
    try {
      const id = await run(KEY_DOWNLOAD_RUNNING, DOWNLOAD_MS, downloadUpdate)
      if (id === TOO_LATE) {
        dlog('OTA_FETCH_TIMEOUT')
        show('DOWNLOAD_FAILED', messages.downloadTooLate)
        return
      }
      dlog('OTA_FETCH_DONE')
      dlog('OTA_READY_TO_APPLY')
      // Without an id the update still counts as ready; the card just has no id to show.
      if (id) {
        setPendingId(id)
        await keyValue.setItem(KEY_PENDING_UPDATE_ID, id).catch(() => {})
      }
      // Unlike the id, this flag is needed to find the update later, so a failed write ends in
      // 'DOWNLOAD_FAILED'.
      await keyValue.setItem(KEY_UPDATE_READY, '1')
      await keyValue.setItem(KEY_LAST_UPDATE, new Date().toISOString())
      show('READY_TO_APPLY')
    } catch (failure) {
      dlog('OTA_FETCH_ERROR', { msg: textOf(failure) })
      show('DOWNLOAD_FAILED', messages.downloadFailed)
    }
  }

  // Writes the ready flag again, because an update fetched in the background didn't pass through
  // `download`.
  const acknowledge = () => {
    dlog('OTA_ACK_COLD_RESTART')
    keyValue.setItem(KEY_UPDATE_READY, '1').catch(() => {})
    show('APPLIED_NEXT_LAUNCH')
  }

  return {
    status,
    message,
    pendingId,
    enabled,
    check,
    download,
    acknowledge,
    retry: () => show('IDLE'),
  }
}
