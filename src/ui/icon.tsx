import Feather from '@expo/vector-icons/Feather'
import type { StyleProp, TextStyle } from 'react-native'
import { colorOf, type ColorName } from './colors'

export type IconName = keyof typeof Feather.glyphMap

/** For names that come from stored content: an unknown one gets the fallback. */
export const iconName = (name: string | null | undefined, fallback: IconName): IconName =>
  name && Object.hasOwn(Feather.glyphMap, name) ? (name as IconName) : fallback

type IconProps = {
  name: IconName
  size?: number
  color?: ColorName | (string & {})
  style?: StyleProp<TextStyle>
}

/** Screen readers skip it: the control or text beside it carries the label. */
export function Icon({ name, size = 20, color = 'foreground', style }: IconProps) {
  return (
    <Feather
      name={name}
      size={size}
      color={colorOf(color)}
      style={style}
      aria-hidden
      accessible={false}
      importantForAccessibility="no"
    />
  )
}
