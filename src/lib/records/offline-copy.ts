import { useQuery } from '@tanstack/react-query'
import { currentAccount } from '../account'
import { cacheGet, cacheSet } from '../offline/store'

export type OfflineCopy = { key: string; seconds: number }

/** The copy that stands in until the server has answered, read from the phone only when needed. */
export function useOfflineCopy<T>(
  account: string | null,
  copy: OfflineCopy | undefined,
  needed: boolean,
) {
  const { data, isPending } = useQuery({
    queryKey: ['offline-copy', account, copy?.key],
    queryFn: () => cacheGet<T>(copy!.key),
    enabled: needed && !!copy && !!account,
    // Written by every successful read, so a copy read earlier says nothing about now.
    gcTime: 0,
    staleTime: Infinity,
  })
  return { copied: needed ? (data ?? undefined) : undefined, reading: needed && !!copy && isPending }
}

/** Keeps an answer for later, unless somebody else took over the phone while it was read. */
export function keepOfflineCopy(account: string | null, copy: OfflineCopy | undefined, value: unknown) {
  if (copy && account === currentAccount()) void cacheSet(copy.key, value, copy.seconds)
}
