import { createLimiter } from '../async/limiter'
import { useDebounced } from '../async/use-debounced'
import { type ApplyWrite, withOwnWrites } from './answer'
import { useOnComingIntoView } from './in-view'
import type { OfflineCopy } from './read-answer'
import { type ReadContext, useAnswer } from './use-answer'

export type RecordOptions<T> = {
  key: readonly unknown[]
  read: (context: ReadContext) => Promise<T>
  enabled?: boolean
  offlineCopy?: OfflineCopy
  /** What to say when a failure carries no message of its own. */
  fallback?: string
  /** Once it is loaded, writes don't reload it: only `refresh` and `everyVisit` read it again. */
  noReloadAfterWrites?: boolean
  /** Read again each time that it comes into view, however young the answer is. */
  everyVisit?: boolean
  /** For what others change meanwhile: read again every minute while it is in view. */
  everyMinute?: boolean
  /** Applies a write of this phone to the record. Returns the same record if the write doesn't concern it. */
  applyWrite?: ApplyWrite<T>
}

/**
 * One record or document of the server. What was shown stays when a reload fails; `error` is set
 * only when there is nothing to show, `loading` only until there is something.
 */
export function useRecord<T>(options: RecordOptions<T>) {
  const { key, enabled = true, noReloadAfterWrites, everyVisit, everyMinute, ...source } = options
  const { query, answer, writes, blank, state } = useAnswer<T>(
    { key: ['record', ...key], enabled, ...source },
    {
      ...(noReloadAfterWrites && { staleTime: ({ state }) => (state.data ? 'static' : 0) }),
      ...(everyMinute && { refetchInterval: 60_000 }),
    },
  )
  useOnComingIntoView(() => query.refetch({ cancelRefetch: false }), enabled && !!everyVisit)
  return {
    ...state,
    data:
      answer?.value === undefined ? undefined : withOwnWrites(answer, writes, source.applyWrite),
    /** While the record isn't loaded: applies this phone's writes to a blank one. */
    applyWritesTo: (value: T) => withOwnWrites(blank(value), writes, source.applyWrite),
  }
}

/** A screen of cards must not ask for all of them at once. */
const threeAtATime = createLimiter(3)

/** What one card of a list reads for itself: a few at a time, and nothing while it scrolls past. */
export function useCardRecord<T>({ read, enabled = true, ...options }: RecordOptions<T>) {
  const asked = JSON.stringify(options.key)
  const passingBy = useDebounced(asked, 250) !== asked
  const record = useRecord({
    ...options,
    read: (context) => threeAtATime(() => read(context)),
    enabled: enabled && !passingBy,
  })
  return { ...record, loading: record.loading || (enabled && passingBy && !record.data) }
}
