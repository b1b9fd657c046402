import { useEffect, useEffectEvent, useState } from 'react'
import { apiGetFast } from '@/lib/api'

/**
 * Asks the server for the next free code of a kind of record when its field shows. The field itself
 * offers it: a late answer must not replace what somebody typed.
 */
export function useNextCode(path: string, offer: (code: string) => void) {
  const [answer, setAnswer] = useState<{ code: string | null }>()
  const onCode = useEffectEvent(offer)

  useEffect(() => {
    let wanted = true
    const settle = (code: string | null) => {
      if (!wanted) return
      setAnswer({ code })
      if (code) onCode(code)
    }
    // Without an answer the person types a code.
    apiGetFast<{ code?: string }>(path).then(
      ({ code }) => settle(code || null),
      () => settle(null),
    )
    return () => {
      wanted = false
    }
  }, [path])

  return { suggested: answer?.code ?? null, loading: !answer }
}
