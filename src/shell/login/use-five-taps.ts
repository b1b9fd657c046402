import { useRef } from 'react'

const TAPS = 5
const PAUSE_MS = 2000

/** Counts quick taps on something that looks like no control; the fifth calls back. */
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
