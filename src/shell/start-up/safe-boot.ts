import { useEffect, useState } from 'react'
import { dlog, flushRemoteLogs } from '@/lib/log'
import { appVersion, runtimeVersion } from '@/platform/app-info'
import { afterFirstScreen } from '@/platform/idle'
import { runningUpdate } from '@/platform/updates'
import type { BootDecision } from '../updates/ota-context'
import { clearOtaFlags, markLaunchStarted, migrateIfVersionChanged } from '../updates/update-flags'

const messageOf = (error: unknown) =>
  (error instanceof Error ? error.message : String(error)).slice(0, 200)

/** Leaves nothing of an earlier version's update behind, and notes that this launch has begun. */
async function bootSafely(onDecision: () => void) {
  try {
    const version = appVersion ?? '1.5.0'
    if (await migrateIfVersionChanged(version)) {
      dlog('SAFE_BOOT_MIGRATION', { appVersion: version })
    }
    await clearOtaFlags()
    onDecision()
    const launch = {
      appVersion: version,
      runtimeVersion: runtimeVersion ?? version,
      updateId: runningUpdate.id,
    }
    await markLaunchStarted({ startedAt: new Date().toISOString(), ...launch })
    dlog('APP_START', { ...launch, channel: runningUpdate.channel })
    afterFirstScreen(() => void flushRemoteLogs())
  } catch (error) {
    dlog('SAFE_BOOT_INIT_ERROR', { msg: messageOf(error) })
    onDecision()
  }
}

export function useSafeBoot(): BootDecision {
  const [decision, setDecision] = useState<BootDecision>('pending')
  useEffect(() => {
    let open = true
    void bootSafely(() => {
      if (open) setDecision('normal')
    })
    return () => {
      open = false
    }
  }, [])
  return decision
}
