import { currentAccount } from '../account'
import { AccountChangedError, isRefusal } from '../api/errors'
import { withTimeout } from '../api/time-limits'
import { emitDataChanged } from '../async/data-changes'
import { getOwnWrites } from '../offline/own-writes'
import { isSameValue } from '../own-changes'
import { withOwnWrites } from './answer'
import type { Waiting } from './own-rows'
import { readAnswer, type Source } from './read-answer'
import { type RecordKind, withWaitingWrite } from './record-kind'

/** Somebody waits for their document meanwhile. */
const TIMEOUT_MS = 15_000

/**
 * Reads again what a screen shows, and applies this phone's writes: for a document, which is
 * printed only once. Returns `lastKnown` if the server fails or doesn't answer, and throws a
 * refusal. If the answer differs from `lastKnown`, the screen reloads too.
 */
export async function readNow<T>(
  lastKnown: T,
  { read, applyWrite }: Pick<Source<T>, 'read' | 'applyWrite'>,
) {
  const account = currentAccount()
  try {
    const { answer } = await withTimeout(TIMEOUT_MS, () =>
      readAnswer(account, { read, applyWrite }),
    )
    const now = withOwnWrites(answer, getOwnWrites(), applyWrite)
    if (!isSameValue(now, lastKnown)) emitDataChanged()
    return now
  } catch (failure) {
    if (isRefusal(failure) || failure instanceof AccountChangedError) throw failure
    return lastKnown
  }
}

/** The same for one record of a list that is read whole. */
export async function readRowNow<Row extends { id: string }>(
  kind: RecordKind<Row>,
  lastKnown: Waiting<Row>,
) {
  const only = (rows: Waiting<Row>[]) => rows.filter(({ id }) => id === lastKnown.id)
  const apply = kind.applyWriteFor?.({}) ?? withWaitingWrite(kind)
  const [now] = await readNow([lastKnown], {
    read: async () => only((await kind.readPage!(0, {})).rows),
    applyWrite: (rows, write) => only(apply(rows, write)),
  })
  if (!now) throw new Error('لم يعد هذا السجل موجوداً، وربما أرشفه أحد زملائك.')
  return now
}
