import { createContext, type Ref, use, useImperativeHandle, useRef } from 'react'
import {
  AccessibilityInfo,
  Platform,
  ScrollView,
  type ScrollViewProps,
  type View,
} from 'react-native'

/** Room above for the field's label. */
const LABEL = 48

const RevealContext = createContext((_control: View) => {})

/** Content in which a fault can lie out of sight. */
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
 * Lets a control that takes no typing be focused as a text field is: it comes into sight, and a
 * screen reader goes on from there. Android itself does neither.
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
