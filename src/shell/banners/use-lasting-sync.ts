import { useEffect, useState } from 'react'

/** A short sync shows nothing, and a shown one stays for long enough to be read. */
export function useLastingSync(isSyncing: boolean) {
  const [visible, setVisible] = useState(false)
  useEffect(() => {
    if (isSyncing === visible) return
    const timer = setTimeout(() => setVisible(isSyncing), isSyncing ? 350 : 600)
    return () => clearTimeout(timer)
  }, [isSyncing, visible])
  return visible
}
