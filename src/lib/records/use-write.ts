import { useRef, useState } from 'react'
import { isQueued } from '../api'
import { emitDataChanged } from '../data-changes'
import { extractError } from '../errors'
import { showWaitingWrites } from './waiting-writes'

type WriteOptions<In> = {
  /** Names the record that a write is for; writes for different records may run side by side. */
  record?: (input: In) => string
  /** What to say when a failure carries no message of its own. */
  fallback?: string
  /** For a record that only its writer shows: nothing else reloads for it. */
  quiet?: boolean
}

export type WriteResult<Out> = { data: Out; error: null } | { data: null; error: string }

/**
 * A write that never throws and that one press starts once: while it runs, a second call for the
 * same record gets the running write's result.
 */
export function useWrite<In = void, Out = unknown>(
  write: (input: In) => Promise<Out>,
  { record, fallback, quiet }: WriteOptions<In> = {},
) {
  const running = useRef(new Map<string, Promise<WriteResult<Out>>>())
  const [busy, setBusy] = useState<readonly string[]>([])

  const attempt = async (input: In): Promise<WriteResult<Out>> => {
    try {
      const data = await write(input)
      // The next press may build on this one.
      if (isQueued(data)) await showWaitingWrites()
      if (!quiet) emitDataChanged()
      return { data, error: null }
    } catch (failure) {
      return { data: null, error: extractError(failure, fallback) }
    }
  }

  const run = (input: In) => {
    const name = record?.(input) ?? ''
    const already = running.current.get(name)
    if (already) return already
    const result = attempt(input).finally(() => {
      running.current.delete(name)
      setBusy([...running.current.keys()])
    })
    running.current.set(name, result)
    setBusy([...running.current.keys()])
    return result
  }

  return { run, running: busy.length > 0, isRunning: (name: string) => busy.includes(name) }
}
