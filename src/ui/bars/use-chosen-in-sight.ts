import { useEffect, useRef, useState } from 'react'
import { type LayoutChangeEvent, Platform, type ScrollView } from 'react-native'

type Place = { x: number; width: number }

/**
 * Scrolls a horizontal row until the chosen entry is in its middle. Spread `row` into the
 * `ScrollView`, and call `noteLayout` in each entry's `onLayout`.
 */
export function useChosenInSight(chosen: string) {
  const scroller = useRef<ScrollView>(null)
  const places = useRef(new Map<string, Place>())
  const [bar, setBar] = useState({ width: 0, content: 0 })

  useEffect(() => {
    const place = places.current.get(chosen)
    if (!place || !bar.width) return
    const start = place.x + place.width / 2 - bar.width / 2
    // In the browser, a right-to-left row is at 0 at its right end, and further left is negative.
    const x = Platform.OS === 'web' ? start - (bar.content - bar.width) : start
    scroller.current?.scrollTo({ x, animated: true })
  }, [chosen, bar])

  return {
    row: {
      ref: scroller,
      onLayout: ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
        setBar((old) => ({ ...old, width: layout.width })),
      onContentSizeChange: (content: number) => setBar((old) => ({ ...old, content })),
    },
    noteLayout: (id: string, { nativeEvent }: LayoutChangeEvent) =>
      void places.current.set(id, nativeEvent.layout),
  }
}
