import { useSyncExternalStore } from 'react'
import { today } from '@/lib/dates'
import { createState } from '@/lib/async/create-state'
import { watchAppState } from '@/platform/app-state'
import { isSheetOpen } from '@/ui/sheets/open-sheets'

const newest = createState({ day: today() })
let shown = newest.get().day
let lastSeen = Date.now()

/** A short look at another app around midnight must not clear what is typed. */
const LONG_AWAY_MS = 60 * 60_000

watchAppState((state) => {
  const away = Date.now() - lastSeen
  lastSeen = Date.now()
  if (state === 'active' && away >= LONG_AWAY_MS) newest.change({ day: today() })
})

/** While a sheet is open the old day stays, because the new one closes what is open. */
const shownDay = () => (isSheetOpen() ? shown : (shown = newest.get().day))

/**
 * The day on which the screens started. Only then do they work out what is late and with which
 * date a form begins. So they start anew when somebody comes back to the app on another day.
 */
export const useScreenDay = () => useSyncExternalStore(newest.subscribe, shownDay)
