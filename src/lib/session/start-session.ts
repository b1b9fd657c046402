/*
 * Ties restoring, catching up and following to the provider's life, and opens the app after six
 * seconds even if the restore hangs.
 */
import { teardownNotificationSync } from '@/lib/notifications/delivery'
import { keepCatchingUp } from './catch-up'
import { restoreSession } from './restore-session'
import { stopFollowingSession } from './session-events'
import { changeSession, resetSessionState, sessionState } from './session-state'

const TIMEOUT_MS = 6000

/** Restores the session and follows it from then on; returns what ends that. */
export function startSession(): () => void {
  const safety = setTimeout(() => {
    if (!sessionState().isLoading) return
    console.warn('The session could not be read in time.')
    changeSession({ isLoading: false })
  }, TIMEOUT_MS)

  const stopCatchingUp = keepCatchingUp()
  // The timer stays armed if the restore fails, so loading still ends.
  void restoreSession().then(() => clearTimeout(safety))

  return () => {
    clearTimeout(safety)
    stopCatchingUp()
    stopFollowingSession()
    void teardownNotificationSync()
    // Comes after the followers have stopped, so no session event refills the state.
    resetSessionState()
  }
}
