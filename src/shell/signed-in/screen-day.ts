import { useSyncExternalStore } from 'react'
import { today } from '@/lib/dates'
import { createState } from '@/lib/async/create-state'
import { watchAppState } from '@/platform/app-state'
import { isSheetOpen } from '@/ui/sheets/open-sheets'

const newest = createState({ day: today() })
let shown = newest.get().day
let lastSeen = Date.now()

/** What is typed into a page outlives a look at another app around midnight. */
const LONG_AWAY_MS = 60 * 60_000

watchAppState((state) => {
  const away = Date.now() - lastSeen
  lastSeen = Date.now()
  if (state === 'active' && away >= LONG_AWAY_MS) newest.change({ day: today() })
})

/** Who came back to an open sheet gets the new day when the next screen is drawn. */
const shownDay = () => (isSheetOpen() ? shown : (shown = newest.get().day))

/**
 * The day on which the screens began. What is late, and the date that a form begins with, are worked
 * out once for what is drawn; so whoever comes back to the app on another day gets its screens anew.
 */
export const useScreenDay = () => useSyncExternalStore(newest.subscribe, shownDay)
