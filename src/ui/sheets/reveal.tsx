import { createContext, type Ref, use, useImperativeHandle, useRef } from 'react'
import {
  AccessibilityInfo,
  Platform,
  ScrollView,
  type ScrollViewProps,
  type View,
} from 'react-native'

/** Space above the field, for its label. */
const LABEL = 48

const RevealContext = createContext((_control: View) => {})

/** A scrolling page whose fields scroll into view when they get the focus; see `useFocusable`. */
export function RevealingScrollView(props: ScrollViewProps) {
  const scroll = useRef<ScrollView>(null)
  const content = useRef<View>(null!)
  const reveal = (control: View) =>
    control.measureLayout(content.current, (_x, y) =>
      scroll.current?.scrollTo({ y: Math.max(0, y - LABEL) }),
    )
  return (
    <RevealContext value={reveal}>
      <ScrollView ref={scroll} innerViewRef={content} {...props} />
    </RevealContext>
  )
}

export type FocusRef = Ref<{ focus: () => void }>

/**
 * Lets a control without typing, such as a row of chips, be focused like a text field: it scrolls
 * into view, and a screen reader continues there. Android does neither by itself.
 */
export function useFocusable(ref: FocusRef | undefined) {
  const control = useRef<View>(null)
  const reveal = use(RevealContext)
  useImperativeHandle(ref, () => ({
    focus: () => {
      if (!control.current) return
      if (Platform.OS !== 'android') return control.current.focus()
      reveal(control.current)
      AccessibilityInfo.sendAccessibilityEvent(control.current, 'focus')
    },
  }))
  return control
}
