import { useRef } from 'react'

const TAPS = 5
const PAUSE_MS = 2000

/** Calls back at the fifth quick tap on something that doesn't look like a control. */
export function useFiveTaps(onFifth: () => void) {
  const series = useRef<{ taps: number; timer?: ReturnType<typeof setTimeout> }>({ taps: 0 })
  return () => {
    const { current } = series
    clearTimeout(current.timer)
    current.taps++
    if (current.taps === TAPS) {
      current.taps = 0
      onFifth()
    } else {
      current.timer = setTimeout(() => {
        current.taps = 0
      }, PAUSE_MS)
    }
  }
}
