import { useEffect } from 'react'
import { heldState } from '../held-state'
import { useAccount } from '../records/use-account'
import { useHolder } from './use-holder'

/** Something read whole. A reading that fails leaves nothing behind, also after one that came. */
function createReading<T>(read: () => Promise<T>, empty: T) {
  const state = heldState({ value: empty, loading: false })
  let newest = 0
  let loaded = false

  const load = async () => {
    const turn = ++newest
    state.change({ loading: true })
    const outcome = await read().then(
      (value) => ({ value, failure: null }),
      (failure: unknown) => ({ value: null, failure }),
    )
    if (turn === newest) {
      loaded = !outcome.failure
      state.change({ value: outcome.value ?? empty, loading: false })
    }
    if (outcome.failure) throw outcome.failure
  }

  return {
    state,
    load,
    refresh: () => load().catch(() => {}),
    isLoaded: () => loaded,
    change: (value: T) => state.change({ value }),
  }
}

/** Reads when first shown and again on `refresh`, anew for each account. */
export function useReading<T>(read: () => Promise<T>, empty: T) {
  const account = useAccount()
  const [reading, shown] = useHolder(account ?? '', () => createReading(read, empty))
  useEffect(() => {
    if (account) void reading.refresh()
  }, [account, reading])
  return { ...shown, ...reading }
}
