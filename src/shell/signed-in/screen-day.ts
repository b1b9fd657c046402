import { useSyncExternalStore } from 'react'
import { today } from '@/lib/dates'
import { watchAppState } from '@/platform/app-state'
import { isSheetOpen } from '@/ui/open-sheets'

let day = today()

const followReturns = (onChange: () => void) =>
  watchAppState((state) => {
    if (state !== 'active' || isSheetOpen()) return
    day = today()
    onChange()
  })

/**
 * The day on which the screens began. What is late, and the date that a form begins with, are worked
 * out once for what is drawn; so whoever comes back to the app on another day gets its screens anew.
 */
export const useScreenDay = () => useSyncExternalStore(followReturns, () => day)
