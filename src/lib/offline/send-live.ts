import { deviceIsOffline } from '../api/connection'
import { makeOfflineError, mayGoOutLater } from '../api/errors'
import { within } from '../api/time-limits'
import { claimCorrected, endCorrection } from './corrections'
import { mayBeKept } from './keepable'
import { isAnyWaiting } from './mutation-queue'
import { areOwnWritesLoaded, changeOwnWrite, findOwnWrite, loadOwnWrites } from './own-writes'
import { announceQueue } from './queue-signal'
import type { Write } from './queued-mutation'
import { replayMutations } from './replay'
import { oneSending, SEND_MS, sendWrite } from './send-write'
import type { StoredIn } from './stored-record'
import { deleteMutation, keep, leaveWaiting, underWay } from './write-steps'

/** So long a save watches the replay of older writes, before it says that it waits too. */
const REPLAY_MS = 5000

const NO_ROOM = 'لا يوجد اتصال، ولا تتسع ذاكرة الهاتف لحفظ التغيير. أفرغ مساحة ثم أعد المحاولة.'
const UNREADABLE = 'تعذّرت قراءة ما ينتظر الإرسال في ذاكرة الهاتف. أفرغ مساحة أو أعد تشغيل التطبيق.'

/** The answer to a write that waits on the phone until it can be sent. */
export type QueuedWrite = { _offlineQueued: true }

export type SendOptions = {
  /** False for a write that needs the live answer; it is never sent later. */
  queue?: boolean
  /**
   * For the second of two writes that one press makes: whether the first was booked or waits. It lies
   * on the phone from the press on, so that an app ended in between loses neither, and takes its place
   * in the line when that is known.
   */
  onlyIf?: Promise<boolean>
  /**
   * For a creation of which there must be one only: tells an earlier one to the same path by its body.
   * One that was never sent is replaced; while one awaits its answer (`awaitsAnswer`), this write fails.
   */
  corrects?: (earlierBody: never) => boolean
  /** Where the record is read just before each sending, for a body that `needsStored`. */
  storedIn?: StoredIn
  /** What screens need to place the write and its body does not say: plain JSON, kept with it and never sent. */
  about?: unknown
}

/** Sends a write for a caller who waits, after all that the account entered before it. */
export async function sendLive(entered: Omit<Write, 'id'>, options: SendOptions) {
  const { queue = true, onlyIf, corrects, about } = options
  const { key, account } = entered
  if (corrects && !areOwnWritesLoaded(account)) await loadOwnWrites(account)
  const replaces = claimCorrected(entered, corrects)
  const manner = { mayWait: queue && mayBeKept(entered.body), about, replaces }
  // On the phone before anything else, so that it outlives an app that is ended meanwhile.
  let id = await keep(entered, manner)
  let isTaken = false
  try {
    if (onlyIf) {
      if (!(await onlyIf)) throw new Error('لم يُرسل، لأن ما قبله لم يُحفظ')
      id = await keep(entered, { ...manner, formerId: id })
    }
    const answer = await sendInLine({ ...entered, id }, manner.mayWait)
    isTaken = true
    return answer
  } finally {
    if (!isTaken) await deleteMutation(id, account)
    if (replaces !== undefined) await endCorrection(account!, replaces, isTaken)
    underWay.delete(key)
    endTurn(key)
    if (findOwnWrite({ account, id })?.underWay)
      changeOwnWrite({ account, id }, { underWay: false })
    if (await isAnyWaiting(account).catch(() => false)) announceQueue('added')
  }
}

/** For each write in line, what lets the next one go. */
const turnEnds = new Map<string, () => void>()

/** The end of the last write of each account's line. */
const lineEnds = new Map<string | null, Promise<void>>()

/** Gives the end of all writes that are in line before this one. */
function joinLine({ id, key, account }: Write) {
  if (id > 0) underWay.set(key, id)
  const earlier = lineEnds.get(account) ?? Promise.resolve()
  const own = new Promise<void>((end) => turnEnds.set(key, end))
  lineEnds.set(
    account,
    earlier.then(() => own),
  )
  return earlier
}

function endTurn(key: string) {
  turnEnds.get(key)?.()
  turnEnds.delete(key)
}

async function sendInLine(write: Write, wouldWait: boolean) {
  // Without a row there is nothing that could be sent later.
  const mayWait = wouldWait && write.id > 0
  const earlier = joinLine(write)
  const isOffline = await deviceIsOffline()
  const patience = mayWait ? REPLAY_MS : SEND_MS
  if (!isOffline && (await getsItsTurn(write, earlier, patience))) {
    try {
      return await oneSending(() => sendWrite(write))
    } catch (error) {
      if (!mayWait || !mayGoOutLater(error)) throw error
    }
  }
  if (!mayWait) {
    if (isOffline) throw wouldWait ? new Error(NO_ROOM) : makeOfflineError()
    throw new Error('لم يصل تغيير سابق إلى الخادم بعد. أعد المحاولة بعد قليل.')
  }
  await leaveWaiting(write)
  return { _offlineQueued: true } satisfies QueuedWrite
}

/** Whether all older writes, those under way and those that wait, have their outcome in good time. */
async function getsItsTurn({ id, account }: Write, earlier: Promise<void>, patience: number) {
  const isOlderWaiting = () =>
    isAnyWaiting(account, id > 0 ? id : undefined).catch((error: unknown) => {
      console.warn('The queue could not be read:', error)
      // What can't be seen might be older than this write.
      throw new Error(UNREADABLE)
    })
  if ((await within(SEND_MS, earlier, () => 'late')) === 'late') return false
  if (!(await isOlderWaiting())) return true
  await within(patience, replayMutations(), () => {})
  return !(await isOlderWaiting())
}
