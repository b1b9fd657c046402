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
 * `readAt` is the phone's time of the answer, by which a copy tells how old it is. With `awaits`, it
 * is to be read again once that write has its outcome.
 */
export type LastAnswer<T> = Answer<T> & { readAt?: number; rereadAfter?: number }

/**
 * Asks the server. When somebody else took over the phone meanwhile, or support mode began or ended,
 * the answer may hold rows of both, and nobody gets it.
 */
export async function readAnswer<T>(account: string | null, { read, applyWrite }: Source<T>) {
  // The request need not wait for the store to open.
  const beginning = readWriteClock()
  const value = await read()
  const [began, ended] = await Promise.all([beginning, readWriteClock(), loadOwnWrites()])
  const answer: LastAnswer<T> = { value, began, ended, readAt: Date.now() }
  if (account !== currentAccount()) throw new AccountChangedError()
  return { answer, inDoubt: writesInDoubt(answer, getOwnWrites(), applyWrite) }
}

/** The answer that is kept on the phone. */
export async function readCopy<T>(
  account: string | null,
  { offlineCopy: copy }: Pick<Source<T>, 'offlineCopy'>,
) {
  await loadOwnWrites()
  return copy ? cacheGet<LastAnswer<T>>(copy.key, account) : null
}

/**
 * The answer to show from now on: a new one, which is kept on the phone too, unless it leaves open
 * what the earlier one is sure of.
 */
export async function renewAnswer<T>(
  account: string | null,
  source: Source<T>,
  lastKnown: () => Answer<T> | undefined,
): Promise<LastAnswer<T>> {
  const { offlineCopy } = source
  const { answer, inDoubt } = await readAnswer(account, source)
  // Writes go out in order: asking again before the last one has would only bring the next doubt.
  const rereadAfter = inDoubt.length > 0 ? getOwnWrites().at(-1)?.id : undefined
  const earlier = inDoubt.length > 0 && (lastKnown() ?? (await readCopy<T>(account, source)))
  if (earlier && settlesAny(earlier, inDoubt)) return { ...earlier, rereadAfter }
  if (offlineCopy) void cacheSet(offlineCopy.key, answer, offlineCopy.seconds, account)
  return { ...answer, rereadAfter }
}
