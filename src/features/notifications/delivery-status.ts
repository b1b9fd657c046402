/*
 * Gathers what the phone knows about its notifications and offers the actions that can change it.
 * `reload` is the common path: it runs when the screen comes into view, after the permission is
 * answered, and after a check. The stored diagnostics and the live permission are kept apart, as
 * either can be known without the other.
 */
import { useState } from 'react'
import { extractError } from '@/lib/errors'
import { pollAndPresentUnread } from '@/lib/notifications/delivery'
import { readLastSeen } from '@/lib/notifications/last-seen'
import { readPushDiagnostics } from '@/lib/notifications/push-diagnostics'
import { useOnComingIntoView } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { readNoticePermission, requestNoticePermission } from '@/platform/notifications'
import { platformAlert } from '@/ui/sheets/dialogs'
import { useSingleRun } from '@/ui/use-single-run'

async function readStatus(userId = '') {
  // If either read fails, the whole status fails and `reload` leaves the previous one in place.
  const [diagnostics, lastSeen] = await Promise.all([readPushDiagnostics(), readLastSeen(userId)])
  return { ...diagnostics, lastSeen }
}

/**
 * Failure becomes text too, cut to 200 characters, so `check` can show it and still go on to
 * `reload`.
 */
const checkForUnread = () =>
  pollAndPresentUnread().then(
    (count) => `تمت المزامنة — إشعارات جديدة: ${count}`,
    (failure) => `فشل: ${extractError(failure).slice(0, 200)}`,
  )

/** How notifications reach this phone, with two actions: ask for the permission, and check for new ones. */
export function useDeliveryStatus() {
  const userId = useAuth().user?.id
  const [status, setStatus] = useState<Awaited<ReturnType<typeof readStatus>>>()
  // Stays undefined until the system answers; the hook then returns the permission from the
  // diagnostics instead. A failed read is ignored and keeps the last answer.
  const [permission, setPermission] = useState<string>()
  const [result, setResult] = useState<string>()

  async function reload() {
    setStatus(await readStatus(userId))
    await readNoticePermission().then(setPermission, () => {})
  }
  useOnComingIntoView(reload)

  const askPermission = () =>
    requestNoticePermission().then(
      (answer) => {
        // Shows the answer at once, without waiting for the reload.
        setPermission(answer)
        return reload()
      },
      (failure) => platformAlert('خطأ', extractError(failure)),
    )

  const check = useSingleRun(async () => {
    // Removes the old result first, so that it is not taken for the outcome of the run in
    // progress.
    setResult(undefined)
    setResult(await checkForUnread())
    await reload()
  })

  return {
    status,
    permission: permission ?? status?.permissionStatus,
    reload,
    askPermission,
    check,
    result,
  }
}
