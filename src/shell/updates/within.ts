import { within as withinTime } from '@/lib/api/time-limits'

export const TOO_LATE = Symbol('too late')

/** The task's result, or TOO_LATE once its time is over. The task itself is not stopped. */
export const within = <T>(milliseconds: number, task: Promise<T>) =>
  withinTime(milliseconds, task, (): typeof TOO_LATE => TOO_LATE)
