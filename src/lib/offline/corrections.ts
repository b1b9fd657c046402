import { dropReplaced, withDbOr } from './database'
import { beginCorrecting, endCorrecting } from './in-hand'
import { addStoredWrites, awaitsAnswer, getOwnWrites, removeOwnWrite } from './own-writes'
import { announceQueue } from './queue-signal'
import type { Write } from './queued-mutation'
import type { RefusedWrite } from './refused-writes'
import { deleteMutation, type Kept } from './write-steps'

const STILL_UNANSWERED = 'لم يؤكد الخادم الحفظ السابق بعد. أعد المحاولة بعد قليل.'

let reopened: RefusedWrite | undefined

/** While a refused write stands in its form again, what is saved to its path takes its place. Returns the end of that. */
export function beginCorrection(refused: RefusedWrite) {
  reopened = refused
  return () => {
    if (reopened === refused) reopened = undefined
  }
}

/** Takes the row that a new write corrects out of the queue, until `endCorrection`. */
export function claimCorrected(
  { method, path, account }: Omit<Write, 'id'>,
  corrects?: (earlierBody: never) => boolean,
) {
  const isAlike = (other: { method: string; path: string }) =>
    other.method === method && other.path === path
  const earlier =
    corrects &&
    getOwnWrites(account).find(
      (own) => own.bookedAt === undefined && isAlike(own) && corrects(own.body as never),
    )
  if (earlier && awaitsAnswer(earlier)) throw new Error(STILL_UNANSWERED)
  const id = earlier?.id ?? (reopened && isAlike(reopened) ? reopened.id : undefined)
  if (id !== undefined) beginCorrecting(id)
  return id
}

/**
 * The corrected write goes when the new one is booked or waits, and what was given up with it goes out
 * after the new one. Otherwise it stands as it did.
 */
export async function endCorrection({ id, account, replaces }: Kept, isReplaced: boolean) {
  if (replaces === undefined || !account) return
  if (isReplaced) {
    for (const own of getOwnWrites(account))
      if (own.follows === replaces && own.bookedAt === undefined)
        removeOwnWrite({ account, ...own })
    await withDbOr(undefined, (db) => dropReplaced(db, id))
    await deleteMutation(replaces, account)
  }
  await addStoredWrites(account, isReplaced ? id : replaces).catch(() => {})
  endCorrecting(replaces)
  announceQueue('added')
}
