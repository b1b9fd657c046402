import { createContext, useContext } from 'react'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

/** True under a bar that already keeps clear of the device's status bar. */
export const TopEdgeCovered = createContext(false)

/** The room that a bar at the top of a screen leaves for the status bar. */
export function useTopEdge() {
  const { top } = useSafeAreaInsets()
  return useContext(TopEdgeCovered) ? 0 : top
}
