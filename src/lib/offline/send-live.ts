import { currentUserId } from '../account'
import { deviceIsOffline } from '../api/connection'
import { makeOfflineError, makeTooEarlyError, maySucceedLater } from '../api/errors'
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

/** How long a save waits for the replay of older writes, before it is left waiting too. */
const REPLAY_MS = 5000

const UNREADABLE = 'تعذّرت قراءة ما ينتظر الإرسال في ذاكرة الهاتف. أفرغ مساحة أو أعد تشغيل التطبيق.'

export type SendOptions = {
  /** False for a write that needs the live answer; it is never sent later. */
  queue?: boolean
  /**
   * For the second of two writes of one press, if it must not be sent without the first: the path
   * of the first, which was called just before. If the first fails, the second fails too.
   */
  follows?: string
  /**
   * Where the record is read before each sending, if the body `needsStored` or could create the
   * record twice.
   */
  storedIn?: StoredIn
  /** What else screens need to show the write: plain JSON, stored with its body and never sent. */
  about?: unknown
}

/** By account and path, the newest write whose caller waits for the answer. */
const running = new Map<string, Promise<unknown>>()

/** Sends a write whose caller waits for the answer, after all earlier writes of the account. */
export function sendLive(entered: Omit<Write, 'id'>, options: SendOptions) {
  const { account, path } = entered
  const first = running.get(`${account} ${options.follows}`)
  const answer = sendAfter(first, entered, options)
  const name = `${account} ${path}`
  running.set(name, answer)
  const end = () => void (running.get(name) === answer && running.delete(name))
  answer.then(end, end)
  return answer
}

/**
 * Resolves when the server has answered all earlier writes of the account. Fails offline, or when
 * that takes too long.
 */
export async function sendEarlier() {
  if (await deviceIsOffline()) throw makeOfflineError()
  const account = currentUserId()
  const underWay = lineEnds.get(account) ?? Promise.resolve()
  // There is no row 0: everything that waits counts as older.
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
  let isAccepted = false
  try {
    // Stored before anything else, because the app may be ended meanwhile.
    write = await keep(entered, { mayWait, about, follows, refused })
    line = joinLine(write)
    await first?.catch(() => {
      throw new Error(FIRST_FAILED)
    })
    const answer = await sendInLine(write, line.earlier, mayWait)
    isAccepted = true
    return answer
  } finally {
    if (write && !isAccepted) await dropFailed(write)
    // A write that never waits, or found no room on the phone, has not taken the refused one's row.
    const hasNoRow = !mayWait || (write && write.id < 0)
    if (isAccepted && refused !== undefined && hasNoRow) await deleteMutation(refused, account)
    endLive(key)
    line?.leave()
    if (write && findOwnWrite(write)?.underWay) changeOwnWrite(write, { underWay: false })
    if (write?.replaced) announceQueue('changed')
    if (await isAnyWaiting(account).catch(() => false)) announceQueue('added')
  }
}

/** By account, the end of its newest write. */
const lineEnds = new Map<string | null, Promise<void>>()

/**
 * Lines a write up behind the account's others: `earlier` is their end, and `leave` lets the next
 * one go.
 */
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
      if (!mayWait || !maySucceedLater(error)) throw error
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
 * False while an older write has no outcome yet. Also false if the write that this one `follows`
 * was left waiting and then refused: the person was told that the first waits, so the second waits
 * too.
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
      // Unreadable writes may include an older one. If this one may wait, it is stored already.
      if (mayWait) return true
      throw new Error(UNREADABLE)
    })
  if ((await within(SEND_MS, earlier, () => 'late')) === 'late') return false
  if (await isOlderWaiting()) {
    await within(mayWait ? REPLAY_MS : SEND_MS, replayMutations(), () => {})
    if (await isOlderWaiting()) return false
  }
  return (await outcomeOfFirst(write)) === 'booked'
}
