import { AccessibilityInfo } from 'react-native'

let reduced = false
const remember = (wish: boolean) => {
  reduced = wish
}
AccessibilityInfo.isReduceMotionEnabled().then(remember, () => {})
AccessibilityInfo.addEventListener('reduceMotionChanged', remember)

/** How long a movement takes: no time at all for whoever asked the system for less motion. */
export const motionTime = (ms: number) => (reduced ? 0 : ms)
