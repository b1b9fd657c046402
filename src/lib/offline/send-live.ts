import { currentUserId } from '../account'
import { deviceIsOffline } from '../api/connection'
import { makeOfflineError, makeTooEarlyError, mayGoOutLater } from '../api/errors'
import { within } from '../api/time-limits'
import { endLive, noteLiveRow } from './rows-to-skip'
import { mayBeKept } from './keepable'
import { isAnyWaiting } from './mutation-queue'
import { changeOwnWrite, findOwnWrite } from './own-writes'
import { announceQueue } from './queue-signal'
import { queuedAs, type Write } from './queued-mutation'
import { rowToReplace } from './reopeners'
import { replayMutations } from './replay'
import { FIRST_FAILED } from './send-mutation'
import { oneSending, SEND_MS, sendWrite } from './send-write'
import type { StoredIn } from './stored-record'
import {
  deleteMutation,
  dropFailed,
  keep,
  type KeptWrite,
  leaveWaiting,
  makeNoRoomError,
  outcomeOfFirst,
} from './write-steps'

/** So long a save watches the replay of older writes, before it says that it waits too. */
const REPLAY_MS = 5000

const UNREADABLE = 'تعذّرت قراءة ما ينتظر الإرسال في ذاكرة الهاتف. أفرغ مساحة أو أعد تشغيل التطبيق.'

export type SendOptions = {
  /** False for a write that needs the live answer; it is never sent later. */
  queue?: boolean
  /**
   * For the second of two writes that one press makes, where it is untrue without the first: the path
   * of that one, which was called just before. Whenever the first fails, this one does.
   */
  follows?: string
  /** Where the record is read just before each sending, for a body that `needsStored` or a creation that may be there. */
  storedIn?: StoredIn
  /** What screens need to place the write and its body does not say: plain JSON, kept with it and never sent. */
  about?: unknown
}

/** By account and path, the newest write whose caller waits for the answer. */
const running = new Map<string, Promise<unknown>>()

/** Sends a write for a caller who waits, after all that the account entered before it. */
export function sendLive(entered: Omit<Write, 'id'>, options: SendOptions) {
  const { account, path } = entered
  const first = running.get(`${account} ${options.follows}`)
  const answer = sendAfter(first, entered, options)
  const place = `${account} ${path}`
  running.set(place, answer)
  const end = () => void (running.get(place) === answer && running.delete(place))
  answer.then(end, end)
  return answer
}

/**
 * Ends when the server has answered all that the account entered before. Offline, or when that takes
 * too long, it fails, as a write does that is never sent later.
 */
export async function sendEarlier() {
  if (await deviceIsOffline()) throw makeOfflineError()
  const account = currentUserId()
  const underWay = lineEnds.get(account) ?? Promise.resolve()
  // It has no row of its own, so everything that waits is older.
  if (!(await getsItsTurn({ id: 0, account }, underWay, false))) throw makeTooEarlyError()
}

async function sendAfter(
  first: Promise<unknown> | undefined,
  entered: Omit<Write, 'id'>,
  { queue = true, about, follows }: SendOptions,
) {
  const { key, account } = entered
  const mayWait = queue && mayBeKept(entered.body)
  const refused = rowToReplace(entered)
  let write: KeptWrite | undefined
  let line: ReturnType<typeof joinLine> | undefined
  let isTaken = false
  try {
    // On the phone before anything else, so that it outlives an app that is ended meanwhile.
    write = await keep(entered, { mayWait, about, follows, refused })
    line = joinLine(write)
    await first?.catch(() => {
      throw new Error(FIRST_FAILED)
    })
    const answer = await sendInLine(write, line.earlier, mayWait)
    isTaken = true
    return answer
  } finally {
    if (write && !isTaken) await dropFailed(write)
    // One that never waits, or finds no room on the phone, has not taken the refused one's row.
    const hasNoRow = !mayWait || (write && write.id < 0)
    if (isTaken && refused !== undefined && hasNoRow) await deleteMutation(refused, account)
    endLive(key)
    line?.leave()
    if (write && findOwnWrite(write)?.underWay) changeOwnWrite(write, { underWay: false })
    if (write?.replaced) announceQueue('changed')
    if (await isAnyWaiting(account).catch(() => false)) announceQueue('added')
  }
}

/** The end of the last write of each account's line. */
const lineEnds = new Map<string | null, Promise<void>>()

/** Gives the end of all writes that are in line before this one, and what lets the next one go. */
function joinLine({ id, key, account }: Write) {
  if (id > 0) noteLiveRow(key, id)
  const earlier = lineEnds.get(account) ?? Promise.resolve()
  let leave!: () => void
  const own = new Promise<void>((end) => {
    leave = end
  })
  lineEnds.set(
    account,
    earlier.then(() => own),
  )
  return { earlier, leave }
}

async function sendInLine(write: Write, earlier: Promise<void>, wouldWait: boolean) {
  // Without a row there is nothing that could be sent later.
  const mayWait = wouldWait && write.id > 0
  const isOffline = await deviceIsOffline()
  if (!isOffline && (await getsItsTurn(write, earlier, mayWait))) {
    try {
      return await oneSending(() => sendWrite(write))
    } catch (error) {
      if (!mayWait || !mayGoOutLater(error)) throw error
    }
  }
  if (!mayWait) {
    if (isOffline) throw wouldWait ? makeNoRoomError() : makeOfflineError()
    throw makeTooEarlyError()
  }
  await leaveWaiting(write)
  return queuedAs(write.id)
}

/**
 * Whether all older writes, those under way and those that wait, have their outcome in good time. One
 * whose first was refused meanwhile goes on waiting: of the first it was said that it waits.
 */
async function getsItsTurn(
  write: Pick<Write, 'id' | 'account' | 'follows'>,
  earlier: Promise<void>,
  mayWait: boolean,
) {
  const { id, account } = write
  const isOlderWaiting = () =>
    isAnyWaiting(account, id > 0 ? id : undefined).catch((error: unknown) => {
      console.warn('The queue could not be read:', error)
      // What can't be seen might be older than this write, which lies there already if it may wait.
      if (mayWait) return true
      throw new Error(UNREADABLE)
    })
  if ((await within(SEND_MS, earlier, () => 'late')) === 'late') return false
  if (await isOlderWaiting()) {
    await within(mayWait ? REPLAY_MS : SEND_MS, replayMutations(), () => {})
    if (await isOlderWaiting()) return false
  }
  return (await outcomeOfFirst(write)) === 'holds'
}
