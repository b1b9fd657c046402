import { readNetwork, watchNetwork } from '@/platform/network'
import { currentUserId, subscribeToAccount } from '../account'
import { emitDataChanged } from '../data-changes'
import { oneAtATime } from '../one-at-a-time'
import { dlog } from '../log'
import { getPendingFileUploads } from './file-queue'
import { replayFileUploads } from './file-replay'
import {
  clearSucceededMutations,
  getPendingMutationCount,
  getPendingMutations,
} from './mutation-queue'
import { subscribeToQueue } from './queue-signal'
import { mayReplay, sendMutation } from './send-mutation'
import { announceSync } from './sync-state'

export { discard, sendAgain } from './mutation-queue'
export { subscribeSyncState, type SyncState } from './sync-state'

const PERIOD_MS = 300000

/**
 * Sends what the signed-in account has waiting on this phone. One replay runs at a time; who asks
 * during one gets another after it, and the answer when all is done.
 */
export const replayMutations = oneAtATime(replay)

async function replay() {
  const account = currentUserId()
  if (!account || !mayReplay(account)) return
  dlog('OFFLINE_SYNC_START')
  let end = {}
  try {
    const mutations = await getPendingMutationCount()
    const files = (await getPendingFileUploads(account)).length
    if (mutations + files > 0) {
      dlog('OFFLINE_SYNC_REPLAY', { mutations, files })
      announceSync({ isSyncing: true })
      if (!(await replayQueue(account))) return
      await replayFileUploads(account)
    }
    await clearSucceededMutations()
    end = { lastSyncAt: Date.now() }
    dlog('OFFLINE_SYNC_DONE', { mutations, files })
  } finally {
    announceSync({ isSyncing: false, ...end })
  }
}

/** Sends the writes in the order in which they were made; false when some have to wait. */
async function replayQueue(account: string) {
  let last = 0
  let hasSent = false
  try {
    for (;;) {
      const rows = await getPendingMutations(last, account)
      if (!rows.length) return true
      for (const row of rows) {
        if (!mayReplay(account)) return false
        const outcome = await sendMutation(row)
        if (outcome === 'later') return false
        if (outcome === 'sent') hasSent = true
        last = row.id
      }
    }
  } finally {
    if (hasSent) emitDataChanged()
  }
}

let triggers: (() => void)[] = []

/** From now on what waits is sent as soon as it can be. */
export function startOfflineSync() {
  if (triggers.length) return
  const replayWhenConnected = async () => {
    const { connected } = await readNetwork()
    if (connected) await replayMutations()
  }
  const trigger = () => void replayWhenConnected().catch(() => {})
  const timer = setInterval(trigger, PERIOD_MS)
  triggers = [
    () => clearInterval(timer),
    watchNetwork(({ connected }) => {
      if (connected) void replayMutations().catch(() => {})
    }),
    subscribeToAccount(trigger),
    subscribeToQueue((change) => {
      if (change === 'added') trigger()
    }),
  ]
}

export function stopOfflineSync() {
  triggers.forEach((remove) => remove())
  triggers = []
}
