import { useQuery } from '@tanstack/react-query'
import { currentAccount } from '../account'
import { AccountChangedError } from '../api/errors'
import { cacheGet, cacheSet } from '../offline/store'

export type OfflineCopy = { key: string; seconds: number }

/** In seconds: how long what is needed in the field stays, which may lie days from a connection. */
export const WEEK = 7 * 86_400

/** The copy that stands in until the server has answered, read from the phone only when needed. */
export function useOfflineCopy<T>(
  account: string | null,
  copy: OfflineCopy | undefined,
  needed: boolean,
) {
  const { data, isFetching } = useQuery({
    queryKey: ['offline-copy', account, copy?.key],
    queryFn: () => cacheGet<T>(copy!.key, account),
    enabled: needed && !!copy && !!account,
    // Every successful read writes it, so a copy read earlier says nothing about now.
    gcTime: 0,
    staleTime: 0,
  })
  return {
    copied: needed ? (data ?? undefined) : undefined,
    reading: needed && !!copy && isFetching,
  }
}

/**
 * Keeps an answer for later. When somebody else took over the phone while it was read, or support
 * mode began or ended, it may hold rows of both, and nobody gets it.
 */
export function keepAnswer(account: string | null, copy: OfflineCopy | undefined, value: unknown) {
  if (account !== currentAccount()) throw new AccountChangedError()
  if (copy) void cacheSet(copy.key, value, copy.seconds)
}
