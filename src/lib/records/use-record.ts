import { useQuery, useQueryClient } from '@tanstack/react-query'
import { extractError } from '../errors'
import { createLanes } from '../lanes'
import { cacheSet } from '../offline/store'
import { useSettledValue } from '../settled-value'
import { useInView } from './in-view'
import { keepAnswer, type OfflineCopy, useOfflineCopy } from './offline-copy'
import { useAccount } from './use-account'
import { countSentWrites, useWaitingWrites, type WaitingWrite } from './waiting-writes'

type RecordOptions<T> = {
  key: readonly unknown[]
  read: () => Promise<T>
  enabled?: boolean
  offlineCopy?: OfflineCopy
  /** For a document that other writes don't touch: once it has come, only `refresh` reads it again. */
  lasting?: boolean
  /** Lays a change that still waits on the phone over the record; gives the record back when it is none of its own. */
  waiting?: (record: T, write: WaitingWrite) => T
}

/**
 * One record or document of the server. What was shown stays when a reload fails; `error` is set
 * only when there is nothing to show, `loading` only until there is something.
 */
export function useRecord<T>({
  key,
  read,
  enabled = true,
  offlineCopy,
  lasting,
  waiting,
}: RecordOptions<T>) {
  const account = useAccount()
  const inView = useInView()
  const asks = enabled && account !== null
  const client = useQueryClient()
  const queryKey = ['record', account, ...key]
  const query = useQuery({
    queryKey,
    queryFn: async () => {
      const sentBefore = await countSentWrites()
      const record = await read()
      keepAnswer(account, offlineCopy, record)
      // An answer without a body is an answer all the same.
      return { record, sentBefore }
    },
    enabled: asks,
    subscribed: inView,
    ...(lasting && {
      staleTime: ({ state }: { state: { data: unknown } }) => (state.data ? 'static' : 0),
    }),
  })
  const { copied, reading } = useOfflineCopy<T>(account, offlineCopy, asks && !query.data)
  const writes = useWaitingWrites(query.data?.sentBefore)

  const stored = query.data ? query.data.record : copied
  const data = stored !== undefined && waiting ? writes.reduce(waiting, stored) : stored
  const nothing = stored === undefined

  return {
    data,
    /** While the record is unknown: what this phone's waiting writes make of a blank one. */
    waitingOver: (blank: T) => (waiting ? writes.reduce(waiting, blank) : blank),
    loading: asks && nothing && (query.isFetching || query.isPending || reading),
    refreshing: query.isFetching && !nothing,
    error:
      nothing && query.error && !reading && !query.isFetching ? extractError(query.error) : null,
    /** What is shown is an earlier answer: the newest read failed. */
    isOutdated: !nothing && query.isError,
    /** Reads again; a failure is told to whoever asked, since what is shown stays. */
    refresh: async () => {
      const { error } = await query.refetch()
      return { error: error && extractError(error) }
    },
    /** Shows at once what the server has just booked, so that the next press builds on it. */
    showBooked: async (change: (record: T) => T) => {
      // An answer that is on its way may be older; the write's signal asks again.
      await client.cancelQueries({ queryKey, exact: true })
      const held =
        client.getQueryData<{ record: T }>(queryKey) ??
        (copied && { record: copied, sentBefore: 0 })
      if (!held) return
      const record = change(held.record)
      client.setQueryData(queryKey, { ...held, record })
      // The connection may end before the next answer.
      if (offlineCopy) void cacheSet(offlineCopy.key, record, offlineCopy.seconds, account)
    },
  }
}

/** A screen of cards must not ask for all of them at once. */
const threeAtATime = createLanes(3)

/** What one card of a list reads for itself: a few at a time, and nothing while it scrolls past. */
export function useCardRecord<T>({ read, enabled = true, ...options }: RecordOptions<T>) {
  const asked = JSON.stringify(options.key)
  const passingBy = useSettledValue(asked, 250) !== asked
  const record = useRecord({
    ...options,
    read: () => threeAtATime(read),
    enabled: enabled && !passingBy,
  })
  return { ...record, loading: record.loading || (enabled && passingBy && !record.data) }
}
