import { currentAccount } from '../account'
import { AccountChangedError } from '../api/errors'
import { cacheGet, cacheSet } from '../offline/cache'
import { getOwnWrites, loadOwnWrites, readWriteClock } from '../offline/own-writes'
import { type Answer, type ApplyWrite, settlesAny, writesInDoubt } from './answer'

export type OfflineCopy = { key: string; seconds: number }

export type Source<T> = {
  read: () => Promise<T>
  offlineCopy?: OfflineCopy
  applyWrite?: ApplyWrite<T>
}

/**
 * `readAt` is the phone's time of the answer, from which the age of a copy follows. `rereadAfter` is a
 * write: once that has its outcome, the value has to be read again.
 */
export type LastAnswer<T> = Answer<T> & { readAt?: number; rereadAfter?: number }

/**
 * Asks the server. If somebody else signed in meanwhile, or support mode began or ended, the answer may
 * contain rows of both accounts, and nobody gets it.
 */
export async function readAnswer<T>(account: string | null, { read, applyWrite }: Source<T>) {
  // Not awaited yet, because the request need not wait for the store to open.
  const beginning = readWriteClock()
  const value = await read()
  const [began, ended] = await Promise.all([beginning, readWriteClock(), loadOwnWrites()])
  const answer: LastAnswer<T> = { value, began, ended, readAt: Date.now() }
  if (account !== currentAccount()) throw new AccountChangedError()
  return { answer, inDoubt: writesInDoubt(answer, getOwnWrites(), applyWrite) }
}

/** The answer that is stored on the phone. */
export async function readCopy<T>(
  account: string | null,
  { offlineCopy: copy }: Pick<Source<T>, 'offlineCopy'>,
) {
  await loadOwnWrites()
  return copy ? cacheGet<LastAnswer<T>>(copy.key, account) : null
}

/**
 * The answer to show from now on: a new one, which is stored on the phone too. The earlier one stays if
 * it is certain about a write that the new one may or may not contain.
 */
export async function renewAnswer<T>(
  account: string | null,
  source: Source<T>,
  lastKnown: () => Answer<T> | undefined,
): Promise<LastAnswer<T>> {
  const { offlineCopy } = source
  const { answer, inDoubt } = await readAnswer(account, source)
  // Writes go out in order: a read before the newest one has its outcome may be in doubt again.
  const rereadAfter = inDoubt.length > 0 ? getOwnWrites().at(-1)?.id : undefined
  const earlier = inDoubt.length > 0 && (lastKnown() ?? (await readCopy<T>(account, source)))
  if (earlier && settlesAny(earlier, inDoubt)) return { ...earlier, rereadAfter }
  if (offlineCopy) void cacheSet(offlineCopy.key, answer, offlineCopy.seconds, account)
  return { ...answer, rereadAfter }
}
