import Feather from '@expo/vector-icons/Feather'
import { colorOf, type ColorName } from './colors'

export type IconName = keyof typeof Feather.glyphMap

/** For names that come from stored content: an unknown one gets the fallback. */
export const iconName = (name: string | null | undefined, fallback: IconName): IconName =>
  name && Object.hasOwn(Feather.glyphMap, name) ? (name as IconName) : fallback

type IconProps = {
  name: IconName
  size?: number
  color?: ColorName | (string & {})
}

/** Screen readers skip it, because the control or text beside it has the label. */
export function Icon({ name, size = 20, color = 'foreground' }: IconProps) {
  return (
    <Feather
      name={name}
      size={size}
      color={colorOf(color)}
      aria-hidden
      accessible={false}
      importantForAccessibility="no"
    />
  )
}
