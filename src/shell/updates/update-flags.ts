import { keyValue } from '@/platform/key-value'

/** "1" while a downloaded update waits for the next cold start. */
export const KEY_UPDATE_READY = 'update_ready_for_next_launch'
export const KEY_PENDING_UPDATE_ID = 'pending_update_id'
export const KEY_LAST_UPDATE = 'last_successful_update'
export const KEY_CHECK_RUNNING = 'ota_check_in_progress'
export const KEY_DOWNLOAD_RUNNING = 'ota_download_in_progress'

const KEY_LAUNCH_STARTED = 'safe_boot_launch_started_v1'
const KEY_LAUNCH_COMPLETED = 'safe_boot_launch_completed_v1'
const KEY_LAST_APP_VERSION = 'safe_boot_last_app_version_v1'

/** Update flags that count only until the next start; some were written by earlier versions. */
const temporaryKeys = [
  KEY_UPDATE_READY,
  KEY_PENDING_UPDATE_ID,
  KEY_LAST_UPDATE,
  KEY_CHECK_RUNNING,
  KEY_DOWNLOAD_RUNNING,
  'pending_update',
  'recovery_loop_flag',
  '__rtl_done',
  'intentional_update_reload',
  'last_bad_update',
  'last_ota_error',
]

export async function clearOtaFlags() {
  await Promise.allSettled(temporaryKeys.map((key) => keyValue.removeItem(key)))
}

/** Clears the flags if this version of the app wasn't the last to start. Returns whether it did. */
export async function migrateIfVersionChanged(appVersion: string): Promise<boolean> {
  try {
    if ((await keyValue.getItem(KEY_LAST_APP_VERSION)) === appVersion) return false
    await clearOtaFlags()
    await keyValue.setItem(KEY_LAST_APP_VERSION, appVersion)
    return true
  } catch {
    return false
  }
}

type Launch = {
  startedAt: string
  appVersion: string
  runtimeVersion: string
  updateId: string | null
}

export async function markLaunchStarted(launch: Launch) {
  await keyValue.removeItem(KEY_LAUNCH_COMPLETED).catch(() => {})
  await keyValue.setItem(KEY_LAUNCH_STARTED, JSON.stringify(launch)).catch(() => {})
}

export async function markLaunchCompleted() {
  await keyValue.setItem(KEY_LAUNCH_COMPLETED, '1').catch(() => {})
}
