/*
 * Tidies the stored update flags once when the hook's component mounts, and turns the boot
 * decision from 'pending' to 'normal'. The decision comes through a callback, after the old flags
 * are cleared or when a step throws, so an error doesn't hold up start-up.
 */
import { useEffect, useState } from 'react'
import { dlog, flushRemoteLogs } from '@/lib/log'
import { messageOf } from '@/lib/message-of'
import { runtimeVersion } from '@/platform/app-info'
import { afterFirstScreen } from '@/platform/idle'
import { runningUpdate } from '@/platform/updates'
import { APP_VERSION } from '../updates/app-version'
import type { BootDecision } from '../updates/ota-context'
import { clearOtaFlags, markLaunchStarted, migrateIfVersionChanged } from '../updates/update-flags'

/** Clears what was noted about updates before, and notes that this launch has begun. */
async function bootSafely(onDecision: () => void) {
  try {
    if (await migrateIfVersionChanged(APP_VERSION)) {
      dlog('SAFE_BOOT_MIGRATION', { appVersion: APP_VERSION })
    }
    // This must finish before the decision: 'normal' helps enable the update buttons, and flags
    // written by a new download would be wiped here.
    await clearOtaFlags()
    onDecision()
    const launch = {
      appVersion: APP_VERSION,
      runtimeVersion: runtimeVersion ?? APP_VERSION,
      updateId: runningUpdate.id,
    }
    await markLaunchStarted({ startedAt: new Date().toISOString(), ...launch })
    dlog('APP_START', { ...launch, channel: runningUpdate.channel })
    afterFirstScreen(() => void flushRemoteLogs())
  } catch (error) {
    dlog('SAFE_BOOT_INIT_ERROR', { msg: messageOf(error).slice(0, 200) })
    // If the error came after the first call, this sets 'normal' again, which changes nothing.
    onDecision()
  }
}

export function useSafeBoot(): BootDecision {
  const [decision, setDecision] = useState<BootDecision>('pending')
  useEffect(() => {
    let isMounted = true
    void bootSafely(() => {
      if (isMounted) setDecision('normal')
    })
    // Unmounting doesn't stop the work in the store, it only drops the state change.
    return () => {
      isMounted = false
    }
  }, [])
  return decision
}
