import { useQuery, useQueryClient, type UseQueryOptions } from '@tanstack/react-query'
import { useEffect, useSyncExternalStore } from 'react'
import { ApiError } from '../api/errors'
import { extractError } from '../errors'
import { getOwnWrites, subscribeToOwnWrites } from '../offline/own-writes'
import { type Answer, isBooked } from './answer'
import { useInView } from './in-view'
import { type LastAnswer, readCopy, renewAnswer, type Source } from './read-answer'
import { useAccount } from './use-account'

/** Of a list, with the pages that scrolling has brought. */
export type ListAnswer<T> = LastAnswer<T> & { later?: Answer<T>[] }

/** A read that takes the `signal` is given up when its screen is left or asks for something else. */
export type ReadContext = { signal: AbortSignal }

type AnswerOptions<T> = Omit<Source<T>, 'read'> & {
  read: (asking: ReadContext) => Promise<T>
  key: readonly unknown[]
  enabled: boolean
  /** Whether a copy is worth showing in place of an answer. */
  isWorthShowing?: (copied: T) => boolean
  /** Stands for a failure that has no words of its own. */
  fallback?: string
}

type Timing<T> = Pick<
  UseQueryOptions<ListAnswer<T>>,
  'staleTime' | 'refetchInterval' | 'refetchOnMount'
>

const rest = () => () => {}

/** What records and lists share: the last answer or its copy, the phone's writes, and how the read goes. */
export function useAnswer<T>(question: AnswerOptions<T>, timing: Timing<T>) {
  const { key, enabled, isWorthShowing, fallback, ...source } = question
  const account = useAccount()
  const inView = useInView()
  const client = useQueryClient()
  const asks = enabled && account !== null
  const queryKey: readonly unknown[] = [account, ...key]
  const query = useQuery<ListAnswer<T>>({
    queryKey,
    queryFn: (asking) =>
      renewAnswer(account, { ...source, read: () => source.read(asking) }, () =>
        client.getQueryData<ListAnswer<T>>(queryKey),
      ),
    enabled: asks,
    subscribed: inView,
    ...timing,
  })
  const needsCopy = asks && !query.data && !!source.offlineCopy
  const copy = useQuery({
    queryKey: [account, 'offline-copy', source.offlineCopy?.key],
    queryFn: () => readCopy<T>(account, source),
    enabled: needsCopy,
    // Every successful read writes it, so a copy read earlier says nothing about now.
    gcTime: 0,
    staleTime: 0,
  })
  // What is out of sight is not redrawn for a write.
  const follow = inView && source.applyWrite ? subscribeToOwnWrites : rest
  const writes = useSyncExternalStore(follow, getOwnWrites, getOwnWrites)

  const { refetch, dataUpdatedAt } = query
  const awaits = query.data?.rereadAfter
  const isDue =
    asks && inView && !!awaits && !writes.some((write) => write.id === awaits && !isBooked(write))
  useEffect(() => {
    if (isDue) void refetch({ cancelRefetch: false })
  }, [isDue, dataUpdatedAt, refetch])

  const answer: ListAnswer<T> | undefined = query.data ?? ((needsCopy && copy.data) || undefined)
  const nothing = !query.data && !(answer && (isWorthShowing?.(answer.value) ?? true))
  const isReading = query.isFetching || (needsCopy && copy.isFetching)
  const failure = asks && query.error && !isReading ? extractError(query.error, fallback) : null
  const keptMs = (source.offlineCopy?.seconds ?? 0) * 1000
  const readAt = answer?.readAt ?? dataUpdatedAt

  return {
    account,
    queryKey,
    query,
    answer,
    writes,
    /** Stands in for a missing answer. What was booked shows over it once the server has failed to tell. */
    blank: (value: T): Answer<T> => {
      const clock = query.errorUpdateCount > 0 ? -1 : Number.MAX_SAFE_INTEGER
      return { value, began: clock, ended: -1 }
    },
    state: {
      loading: asks && nothing && (isReading || query.isPending),
      refreshing: query.isFetching && !nothing,
      error: nothing ? failure : null,
      /** What is shown is an earlier answer: the newest read failed. */
      isOutdated: !nothing && query.isError,
      /** The server no longer has it, or not for this person. */
      isGone: query.error instanceof ApiError && [404, 410].includes(query.error.status ?? 0),
      /** Why the newest read failed, once what is shown is older than its offline copy may get. */
      expired: answer && query.errorUpdatedAt - readAt > keptMs ? failure : null,
      /** Reads again; a failure is told to whoever asked, since what is shown stays. */
      refresh: async () => {
        const { data, error } = await refetch()
        return { data: data?.value, error: error && extractError(error, fallback) }
      },
    },
  }
}
