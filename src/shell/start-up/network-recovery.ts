import { useEffect, useEffectEvent } from 'react'
import { isOnline, watchNetwork } from '@/platform/network'

/** Calls back once each time the connection returns after it was lost. */
export function useNetworkRecovery(onRecovery: () => void) {
  const recovered = useEffectEvent(onRecovery)
  useEffect(() => {
    let lost = false
    return watchNetwork((state) => {
      const online = isOnline(state)
      if (online && lost) recovered()
      lost = !online
    })
  }, [])
}
