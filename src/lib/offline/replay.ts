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
const FIRST_RETRY_MS = 5000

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
      if (!(await replayQueue(account))) return retrySoon()
      await replayFileUploads(account)
    }
    stopRetrying()
    await clearSucceededMutations()
    end = { lastSyncAt: Date.now() }
    dlog('OFFLINE_SYNC_DONE', { mutations, files })
  } finally {
    announceSync({ isSyncing: false, ...end })
  }
}

/** Sends the writes in the order in which they were made; false when some have to wait. */
async function replayQueue(account: string) {
  const tried = new Set<number>()
  let hasSent = false
  try {
    for (;;) {
      const rows = await getPendingMutations(account)
      if (!rows.length) return (await getPendingMutationCount()) === 0
      for (const row of rows) {
        // A row comes twice when the store could not book its outcome.
        if (!mayReplay(account) || tried.has(row.id)) return false
        tried.add(row.id)
        const outcome = await sendMutation(row)
        if (outcome === 'later') return false
        if (outcome === 'sent') hasSent = true
      }
    }
  } finally {
    if (hasSent) emitDataChanged()
  }
}

let triggers: (() => void)[] = []

async function replayWhenConnected() {
  const { connected } = await readNetwork()
  if (connected) await replayMutations()
}

const trigger = () => void replayWhenConnected().catch(() => {})

let retry: ReturnType<typeof setTimeout> | undefined
let retryDelay = FIRST_RETRY_MS

/** Trouble is often short: the next try comes soon, and each further one after twice the time. */
function retrySoon() {
  if (retry || !triggers.length || retryDelay >= PERIOD_MS) return
  retry = setTimeout(() => {
    retry = undefined
    retryDelay *= 2
    trigger()
  }, retryDelay)
}

function stopRetrying() {
  clearTimeout(retry)
  retry = undefined
  retryDelay = FIRST_RETRY_MS
}

/** From now on what waits is sent as soon as it can be. */
export function startOfflineSync() {
  if (triggers.length) return
  const timer = setInterval(trigger, PERIOD_MS)
  triggers = [
    () => clearInterval(timer),
    stopRetrying,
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
