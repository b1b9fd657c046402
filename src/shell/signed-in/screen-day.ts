import { useSyncExternalStore } from 'react'
import { today } from '@/lib/dates'
import { watchAppState } from '@/platform/app-state'
import { isSheetOpen } from '@/ui/open-sheets'

let day = today()
let lastSeen = Date.now()

/** What is typed into a page outlives a look at another app around midnight. */
const LONG_AWAY_MS = 60 * 60_000

const followReturns = (onChange: () => void) =>
  watchAppState((state) => {
    const away = Date.now() - lastSeen
    lastSeen = Date.now()
    if (state === 'active' && away >= LONG_AWAY_MS && !isSheetOpen()) day = today()
    onChange()
  })

/**
 * The day on which the screens began. What is late, and the date that a form begins with, are worked
 * out once for what is drawn; so whoever comes back to the app on another day gets its screens anew.
 */
export const useScreenDay = () => useSyncExternalStore(followReturns, () => day)
