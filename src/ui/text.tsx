import {
  Platform,
  Text as NativeText,
  type TextProps as NativeTextProps,
  type TextStyle,
} from 'react-native'
import { colorOf, type ColorName } from './colors'
import { fontFamilies, type FontWeight } from './fonts'

export type TextProps = NativeTextProps & {
  weight?: FontWeight
  size?: number
  color?: ColorName | (string & {})
}

/**
 * The browser takes a text's side from its own first letter, so a Latin name or a figure would
 * stand at the end of an Arabic page; Android places every text at the start by itself.
 */
const atStart = Platform.OS === 'web' ? ({ textAlign: 'start' } as unknown as TextStyle) : undefined

export function Text({
  weight = 'regular',
  size = 14,
  color = 'foreground',
  style,
  ...rest
}: TextProps) {
  return (
    <NativeText
      {...rest}
      style={[
        atStart,
        { fontFamily: fontFamilies[weight], fontSize: size, color: colorOf(color) },
        style,
      ]}
    />
  )
}
