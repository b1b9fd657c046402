import { useQuery, useQueryClient, type UseQueryOptions } from '@tanstack/react-query'
import { useEffect, useSyncExternalStore } from 'react'
import { ApiError } from '../api/errors'
import { extractError } from '../errors'
import { getOwnWrites, subscribeToOwnWrites } from '../offline/own-writes'
import { type Answer, isBooked } from './answer'
import { useInView } from './in-view'
import { type LastAnswer, readCopy, renewAnswer, type Source } from './read-answer'
import { useAccount } from './use-account'

/** `later` are the further pages of a list that scrolling has loaded. */
export type LoadedAnswer<T> = LastAnswer<T> & { later?: Answer<T>[] }

/** A read that uses the `signal` is aborted when its screen is left or asks for something else. */
export type ReadContext = { signal: AbortSignal }

type AnswerOptions<T> = Omit<Source<T>, 'read'> & {
  read: (context: ReadContext) => Promise<T>
  key: readonly unknown[]
  enabled: boolean
  /** Whether a copy is worth showing in place of an answer. */
  isWorthShowing?: (copied: T) => boolean
  /** What to say when a failure carries no message of its own. */
  fallback?: string
}

type Timing<T> = Pick<
  UseQueryOptions<LoadedAnswer<T>>,
  'staleTime' | 'refetchInterval' | 'refetchOnMount'
>

const subscribeToNothing = () => () => {}

/** What records and lists share: the last answer or copy, the phone's writes, the read's state. */
export function useAnswer<T>(options: AnswerOptions<T>, timing: Timing<T>) {
  const { key, enabled, isWorthShowing, fallback, ...source } = options
  const account = useAccount()
  const inView = useInView()
  const client = useQueryClient()
  const mayRead = enabled && account !== null
  const queryKey: readonly unknown[] = [account, ...key]
  const query = useQuery<LoadedAnswer<T>>({
    queryKey,
    queryFn: (context) =>
      renewAnswer(account, { ...source, read: () => source.read(context) }, () =>
        client.getQueryData<LoadedAnswer<T>>(queryKey),
      ),
    enabled: mayRead,
    subscribed: inView,
    ...timing,
  })
  const needsCopy = mayRead && !query.data && !!source.offlineCopy
  const copy = useQuery({
    queryKey: [account, 'offline-copy', source.offlineCopy?.key],
    queryFn: () => readCopy<T>(account, source),
    enabled: needsCopy,
    // Every successful read replaces the copy, so one that was read earlier may be out of date.
    gcTime: 0,
    staleTime: 0,
  })
  // What is out of view isn't drawn again for a write.
  const follow = inView && source.applyWrite ? subscribeToOwnWrites : subscribeToNothing
  const writes = useSyncExternalStore(follow, getOwnWrites, getOwnWrites)

  const { refetch, dataUpdatedAt } = query
  const rereadAfter = query.data?.rereadAfter
  const isDue =
    mayRead &&
    inView &&
    !!rereadAfter &&
    !writes.some((write) => write.id === rereadAfter && !isBooked(write))
  useEffect(() => {
    if (isDue) void refetch({ cancelRefetch: false })
  }, [isDue, dataUpdatedAt, refetch])

  const answer: LoadedAnswer<T> | undefined = query.data ?? ((needsCopy && copy.data) || undefined)
  const hasNothing = !query.data && !(answer && (isWorthShowing?.(answer.value) ?? true))
  const isReading = query.isFetching || (needsCopy && copy.isFetching)
  const failure = mayRead && query.error && !isReading ? extractError(query.error, fallback) : null
  const keptMs = (source.offlineCopy?.seconds ?? 0) * 1000
  const readAt = answer?.readAt ?? dataUpdatedAt

  return {
    account,
    queryKey,
    query,
    answer,
    writes,
    /** Replaces a missing answer. Waiting writes show over it, booked ones after a failed read. */
    blank: (value: T): Answer<T> => {
      const clock = query.errorUpdateCount > 0 ? -1 : Number.MAX_SAFE_INTEGER
      return { value, began: clock, ended: -1 }
    },
    state: {
      loading: mayRead && hasNothing && (isReading || query.isPending),
      refreshing: query.isFetching && !hasNothing,
      error: hasNothing ? failure : null,
      /** What is shown is an earlier answer: the newest read failed. */
      isOutdated: !hasNothing && query.isError,
      /** The server no longer has it, or not for this person. */
      isGone: query.error instanceof ApiError && [404, 410].includes(query.error.status ?? 0),
      /** Why the newest read failed, once what is shown is older than its offline copy may get. */
      expired: answer && query.errorUpdatedAt - readAt > keptMs ? failure : null,
      /** Reads again. The caller gets a failure, because what is shown stays. */
      refresh: async () => {
        const { data, error } = await refetch()
        return { data: data?.value, error: error && extractError(error, fallback) }
      },
    },
  }
}
