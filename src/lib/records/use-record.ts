import { useQuery } from '@tanstack/react-query'
import { extractError } from '../errors'
import { useInView } from './in-view'
import { keepAnswer, type OfflineCopy, useOfflineCopy } from './offline-copy'
import { useAccount } from './use-account'
import { countSentWrites, useWaitingWrites, type WaitingWrite } from './waiting-writes'

type RecordOptions<T> = {
  key: readonly unknown[]
  read: () => Promise<T>
  enabled?: boolean
  offlineCopy?: OfflineCopy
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
  waiting,
}: RecordOptions<T>) {
  const account = useAccount()
  const inView = useInView()
  const asks = enabled && account !== null
  const query = useQuery({
    queryKey: ['record', account, ...key],
    queryFn: async () => {
      const sentBefore = await countSentWrites()
      const record = await read()
      keepAnswer(account, offlineCopy, record)
      // An answer without a body is an answer all the same.
      return { record, sentBefore }
    },
    enabled: asks,
    subscribed: inView,
  })
  const { copied, reading } = useOfflineCopy<T>(account, offlineCopy, asks && !query.data)
  const writes = useWaitingWrites(query.data?.sentBefore)

  const stored = query.data ? query.data.record : copied
  const data = stored !== undefined && waiting ? writes.reduce(waiting, stored) : stored
  const nothing = stored === undefined

  return {
    data,
    loading: asks && nothing && (query.isFetching || query.isPending || reading),
    refreshing: query.isFetching && !nothing,
    error:
      nothing && query.error && !reading && !query.isFetching ? extractError(query.error) : null,
    /** Reads again; a failure is told to whoever asked, since what is shown stays. */
    refresh: async () => {
      const { error } = await query.refetch()
      return { error: error && extractError(error) }
    },
  }
}
