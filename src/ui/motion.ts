import { AccessibilityInfo } from 'react-native'

let reduced = false
const remember = (wish: boolean) => {
  reduced = wish
}
AccessibilityInfo.isReduceMotionEnabled().then(remember, () => {})
AccessibilityInfo.addEventListener('reduceMotionChanged', remember)

/** How long an animation takes: 0 if the person chose less motion in the phone's settings. */
export const motionTime = (ms: number) => (reduced ? 0 : ms)
