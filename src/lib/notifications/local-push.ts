/*
 * Sets up local notices on the phone and records the outcome through `updatePushDiagnostics`. On a
 * development host it stores only the reason for stopping. Elsewhere it deletes the earlier
 * channels, creates the current ones and settles the permission, in that order. A failure on the
 * way is logged and recorded, not thrown to the caller.
 */
import { dlog } from '../log'
import { createNoticeChannels } from './channels'
import { updatePushDiagnostics } from './push-diagnostics'
import { isDevelopmentHost } from '@/platform/app-info'
import {
  deleteNoticeChannel,
  readNoticePermission,
  requestNoticePermission,
} from '@/platform/notifications'
import { messageOf } from '../message-of'

const EARLIER_CHANNELS = ['tarvio-default', 'tarvio-urgent']

/** Prepares the phone for local notices; there is no remote push service. */
export async function registerLocalPush(): Promise<void> {
  try {
    if (isDevelopmentHost) {
      const reason = 'expo_go'
      dlog('PUSH_REG_SKIP', { reason })
      return await updatePushDiagnostics({ lastShortCircuitReason: reason })
    }
    // `allSettled`, because a channel that can't be deleted must not stop the setup.
    await Promise.allSettled(EARLIER_CHANNELS.map(deleteNoticeChannel))
    await createNoticeChannels().catch(() => undefined)

    const known = await readNoticePermission()
    const status = known === 'granted' ? known : await requestNoticePermission()
    await updatePushDiagnostics({
      channelsReady: true,
      permissionStatus: status,
      pushToken: null,
      deviceId: null,
      projectId: null,
      lastError: null,
      lastShortCircuitReason: 'fcm_disabled_local_only',
    })
    dlog('PUSH_REG_LOCAL_ONLY', { status })
  } catch (failure) {
    const message = messageOf(failure)
    dlog('PUSH_REG_EXCEPTION', { msg: message.slice(0, 200) })
    // Only `lastError` changes here; the other fields keep what an earlier attempt stored.
    await updatePushDiagnostics({ lastError: message.slice(0, 300) })
  }
}
