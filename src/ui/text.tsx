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
 * The browser takes a text's side from its own first letter, so a Latin name or a figure would
 * stand at the end of an Arabic page; Android places every text at the start by itself.
 */
const atStart = Platform.OS === 'web' ? ({ textAlign: 'start' } as unknown as TextStyle) : undefined

/** The browser doesn't shrink a text to fit by itself, and an amount cut short is a wrong one. */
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
      key={fitted ? String(rest.children) : undefined}
      style={[
        atStart,
        { fontFamily: fontFamilies[weight], fontSize: size, color: colorOf(color) },
        style,
      ]}
    />
  )
}
