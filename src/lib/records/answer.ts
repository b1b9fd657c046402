import type { OwnWrite } from '../offline/own-writes'

/** An answer of the server, with the ticks of the write clock before and after the read. */
export type Answer<T> = { value: T; began: number; ended: number }

/** A write of this phone that an answer may lack: one that waits, or one that was booked since. */
export type UnseenWrite = OwnWrite & {
  /** Sent, but not known to be booked, when the answer was read, which may contain it already. */
  mayBeIncluded?: boolean
}

/** Applies a write to a value. Returns the same value if the write doesn't concern it. */
export type ApplyWrite<T> = (value: T, write: UnseenWrite) => T

export const isBooked = (write: OwnWrite) => write.bookedAt !== undefined

const includes = ({ began }: Answer<unknown>, { bookedAt = Infinity }: OwnWrite) =>
  bookedAt <= began

const lacks = ({ ended }: Answer<unknown>, { sentAt = Infinity }: OwnWrite) => sentAt > ended

const isUncertain = (answer: Answer<unknown>, write: OwnWrite) =>
  !includes(answer, write) && !lacks(answer, write)

const areEqual = (one: unknown, other: unknown) =>
  one === other || JSON.stringify(one) === JSON.stringify(other)

/** A person whom the operator enters for a subscriber belongs in none of the operator's lists. */
const isForSubscriber = ({ body }: OwnWrite) =>
  !!(body as { for_subscription_id?: string } | null)?.for_subscription_id

/** While its caller waits for the first answer, a write shows only where it was entered. */
export const mayShow = (write: OwnWrite) => !write.underWay && !isForSubscriber(write)

/** What a screen shows: an answer and every write that it lacks, each once. */
export function withOwnWrites<T>(
  answer: Answer<T>,
  writes: readonly OwnWrite[],
  apply?: ApplyWrite<T>,
) {
  let shown = answer.value
  if (!apply) return shown
  for (const write of writes) {
    if (!mayShow(write) || includes(answer, write)) continue
    shown = lacks(answer, write) ? apply(shown, write) : applyUncertain(shown, write, apply)
  }
  return shown
}

/**
 * The answer may contain this write already. So it is applied only if a second time would change
 * nothing more: one that adds to a figure could count twice. A creation looks for its row first.
 */
function applyUncertain<T>(shown: T, write: OwnWrite, apply: ApplyWrite<T>) {
  const uncertain = { ...write, mayBeIncluded: true }
  const once = apply(shown, uncertain)
  return areEqual(once, apply(once, uncertain)) ? once : shown
}

/** The writes that an answer may or may not contain, if that makes a difference. */
export const writesInDoubt = <T>(
  answer: Answer<T>,
  writes: readonly OwnWrite[],
  apply: ApplyWrite<T> | undefined,
) =>
  writes.filter(
    (write) =>
      apply && isUncertain(answer, write) && !areEqual(apply(answer.value, write), answer.value),
  )

/** Whether an earlier answer certainly contains or certainly lacks one of these writes. */
export const settlesAny = (earlier: Answer<unknown>, inDoubt: readonly OwnWrite[]) =>
  inDoubt.some((write) => !isUncertain(earlier, write))
