import { useSyncExternalStore } from 'react'
import { today } from '@/lib/dates'
import { heldState } from '@/lib/held-state'
import { watchAppState } from '@/platform/app-state'
import { isSheetOpen } from '@/ui/open-sheets'

let day = today()
let lastSeen = Date.now()
const shown = heldState({ day })

/** What is typed into a page outlives a look at another app around midnight. */
const LONG_AWAY_MS = 60 * 60_000

watchAppState((state) => {
  const away = Date.now() - lastSeen
  lastSeen = Date.now()
  if (state !== 'active' || away < LONG_AWAY_MS) return
  day = today()
  showDay()
})

/** Each change of screen asks for it too: somebody may have come back to an open sheet. */
export function showDay() {
  if (!isSheetOpen()) shown.change({ day })
}

/**
 * The day on which the screens began. What is late, and the date that a form begins with, are worked
 * out once for what is drawn; so whoever comes back to the app on another day gets its screens anew.
 */
export const useScreenDay = () => useSyncExternalStore(shown.subscribe, () => shown.get().day)
