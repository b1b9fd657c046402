import {
  Platform,
  Text as NativeText,
  type LayoutChangeEvent,
  type TextProps as NativeTextProps,
  type TextStyle,
} from 'react-native'
import { colorOf, type ColorName } from './colors'
import { fontFamilies, type FontWeight } from './fonts'

type TextProps = NativeTextProps & {
  weight?: FontWeight
  size?: number
  color?: ColorName | (string & {})
}

/**
 * The browser aligns a text by its first letter, so that a Latin name or a number would be at the
 * end of an Arabic line. Android aligns every text at the start.
 */
const atStart = Platform.OS === 'web' ? ({ textAlign: 'start' } as unknown as TextStyle) : undefined

/** The browser lacks `adjustsFontSizeToFit`, and a cut-off amount reads like another amount. */
function shrinkToFit({ nativeEvent }: LayoutChangeEvent) {
  const { target: text } = nativeEvent as unknown as { target: HTMLElement }
  // Letters snap to whole pixels, so one step may not be enough.
  for (let step = 0; step < 4 && text.scrollWidth > text.clientWidth; step++) {
    const share = (text.clientWidth - 1) / text.scrollWidth
    text.style.fontSize = `${parseFloat(getComputedStyle(text).fontSize) * share}px`
  }
}

export function Text({
  weight = 'regular',
  size = 14,
  color = 'foreground',
  style,
  ...rest
}: TextProps) {
  const fitted = Platform.OS === 'web' && rest.adjustsFontSizeToFit
  return (
    <NativeText
      {...rest}
      {...(fitted && { onLayout: shrinkToFit })}
      // A new text gets a new element, because a shrunk one would keep its size.
      key={fitted ? String(rest.children) : undefined}
      style={[
        atStart,
        { fontFamily: fontFamilies[weight], fontSize: size, color: colorOf(color) },
        style,
      ]}
    />
  )
}
