import { readNetwork, watchNetwork } from '@/platform/network'
import { currentUserId, subscribeToAccount } from '../account'
import { emitDataChanged } from '../async/data-changes'
import { oneAtATime } from '../async/one-at-a-time'
import { dlog } from '../log'
import { getPendingFileUploads } from './file-queue'
import { replayFileUploads } from './file-replay'
import { liveRows } from './rows-to-skip'
import { getPendingMutationCount, getPendingMutations } from './mutation-queue'
import { loadOwnWrites } from './own-writes'
import { subscribeToQueue } from './queue-signal'
import { endPause, mayReplay, sendMutation } from './send-mutation'
import { oneSending } from './send-write'
import { announceSync } from './sync-state'

export { discard, sendAgain } from './mutation-queue'
export { subscribeSyncState, type SyncState } from './sync-state'

const PERIOD_MS = 300000
const FIRST_RETRY_MS = 5000

/**
 * Sends the signed-in account's waiting writes. One replay runs at a time: a call during one starts
 * another after it, and ends when both have.
 */
export const replayMutations = oneAtATime(replay)

async function replay() {
  const account = currentUserId()
  if (!account || !mayReplay(account)) return
  dlog('OFFLINE_SYNC_START')
  let lastSync = {}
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
    lastSync = { lastSyncAt: Date.now() }
    dlog('OFFLINE_SYNC_DONE', { mutations, files })
  } finally {
    announceSync({ isSyncing: false, ...lastSync })
  }
}

/** Sends the writes in the order in which they were made; false when some have to wait. */
async function replayQueue(account: string) {
  await loadOwnWrites(account)
  let hasSent = false
  try {
    for (;;) {
      const outcome = await oneSending(() => sendNext(account))
      if (outcome === 'done' || outcome === 'later') return outcome === 'done'
      if (outcome === 'sent') hasSent = true
    }
  } finally {
    if (hasSent) emitDataChanged()
  }
}

async function sendNext(account: string) {
  // Noted before the query too: it skips live rows, of which one may be left waiting meanwhile.
  const liveBefore = liveRows()
  const [row] = await getPendingMutations(account, 1)
  if (!row) return 'done'
  const isOlderUnderWay = [...liveBefore, ...liveRows()].some((id) => id < row.id)
  return isOlderUnderWay || !mayReplay(account) ? 'later' : sendMutation(row)
}

let stoppers: (() => void)[] = []

async function replayWhenConnected() {
  const { connected } = await readNetwork()
  if (connected) await replayMutations()
}

const trigger = () => void replayWhenConnected().catch(() => {})

let retry: ReturnType<typeof setTimeout> | undefined
let retryDelay = FIRST_RETRY_MS

/** Trouble is often short: the next try comes soon, and each further one after twice the time. */
function retrySoon() {
  if (retry || !stoppers.length || retryDelay >= PERIOD_MS) return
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

/** From now on, waiting writes are sent as soon as possible. */
export function startOfflineSync() {
  if (stoppers.length) return
  const timer = setInterval(trigger, PERIOD_MS)
  stoppers = [
    () => clearInterval(timer),
    stopRetrying,
    watchNetwork(({ connected }) => {
      if (connected) void replayMutations().catch(() => {})
      else endPause()
    }),
    subscribeToAccount(trigger),
    subscribeToQueue((change) => {
      if (change === 'added') trigger()
    }),
  ]
}

export function stopOfflineSync() {
  stoppers.forEach((stop) => stop())
  stoppers = []
}
