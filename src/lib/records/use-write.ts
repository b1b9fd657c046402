import { replaceEqualDeep } from '@tanstack/react-query'
import { useRef, useState } from 'react'
import { isRefusal, OFFLINE } from '../api/errors'
import { emitDataChanged } from '../async/data-changes'
import { extractError } from '../errors'

type WriteOptions<In> = {
  /** Names the record that a write is for, by which `isRunning` knows it. */
  record?: (input: In) => string
  /** What to say when a failure carries no message of its own. */
  fallback?: string
  /** For a record that shows only where it is written: nothing else reloads after the write. */
  quiet?: boolean
}

export type WriteResult<Out> =
  | { data: Out; error: null }
  /** `refused`: the request that failed has certainly changed nothing. */
  | { data: null; error: string; refused?: boolean }

type Press<In, Out> = { record: string; input: In; result: Promise<WriteResult<Out>> }

/**
 * A write that never throws and that one press starts once: a call that repeats the input of the
 * record's newest running write gets its result. Other input goes to the REST client at once, which
 * keeps it on the phone and sends it after the earlier one.
 */
export function useWrite<In = void, Out = unknown>(
  write: (input: In) => Promise<Out>,
  { record, fallback, quiet }: WriteOptions<In> = {},
) {
  const running = useRef<readonly Press<In, Out>[]>([])
  const [busy, setBusy] = useState<readonly string[]>([])

  const attempt = async (input: In): Promise<WriteResult<Out>> => {
    try {
      const data = await write(input)
      if (!quiet) emitDataChanged()
      return { data, error: null }
    } catch (failure) {
      const error = extractError(failure, fallback)
      // After a refusal or a lost answer, the record may not be as the screen shows it.
      if (!quiet && error !== OFFLINE) emitDataChanged()
      return { data: null, error, refused: isRefusal(failure) }
    }
  }

  const setRunning = (presses: readonly Press<In, Out>[]) => {
    running.current = presses
    setBusy(presses.map((press) => press.record))
  }

  const run = (input: In) => {
    const name = record?.(input) ?? ''
    const newest = running.current.findLast((press) => press.record === name)
    if (newest && replaceEqualDeep(newest.input, input) === newest.input) return newest.result
    const result: Promise<WriteResult<Out>> = attempt(input).finally(() =>
      setRunning(running.current.filter((press) => press.result !== result)),
    )
    setRunning([...running.current, { record: name, input, result }])
    return result
  }

  return { run, running: busy.length > 0, isRunning: (name: string) => busy.includes(name) }
}
