/*
 * Draws a small rounded label with an optional icon. Its colours come either from a named variant,
 * which has a fixed pair in the table, or from one given colour, from which both text and
 * background are derived.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { Colors, colorOf, type ColorName, tintOf } from './colors'
import { Icon, type IconName } from './icon'
import { Text } from './text'

export type BadgeVariant =
  'default' | 'primary' | 'muted' | 'success' | 'warning' | 'danger' | 'info' | 'accent'

/**
 * A new variant won't compile until it has a pair here. 'default' and 'muted' look the same.
 */
const looks: Record<BadgeVariant, [fill: ColorName, text: ColorName]> = {
  default: ['muted', 'mutedForeground'],
  primary: ['primaryLight', 'primary'],
  muted: ['muted', 'mutedForeground'],
  success: ['successLight', 'success'],
  warning: ['warningLight', 'warning'],
  danger: ['dangerLight', 'danger'],
  info: ['infoLight', 'info'],
  accent: ['accentLight', 'accent'],
}

type BadgeProps = {
  label: string
  variant?: BadgeVariant
  /** Replaces `variant`: a name of the palette or #rrggbb. The background is a light tint of it. */
  color?: string
  icon?: IconName
  size?: 'sm' | 'md'
  style?: StyleProp<ViewStyle>
}

/** The colour of a badge's text and icon. */
const inkOf = ({ variant = 'default', color }: Pick<BadgeProps, 'variant' | 'color'>) =>
  colorOf(color ?? looks[variant][1])

export function Badge({ label, variant = 'default', color, icon, size = 'md', style }: BadgeProps) {
  const ink = inkOf({ variant, color })
  // The tint is made from the resolved ink, so a palette name and a #rrggbb value both work.
  // Without `color`, 'success' gives the fill 'successLight'.
  const fill = color ? tintOf(ink) : Colors.light[looks[variant][0]]
  const textSize = size === 'sm' ? 13 : 14
  return (
    <View style={[styles.badge, styles[size], { backgroundColor: fill }, style]}>
      {icon ? <Icon name={icon} size={textSize} color={ink} /> : null}
      <Text weight="semibold" size={textSize} color={ink} style={styles.label}>
        {label}
      </Text>
    </View>
  )
}

/**
 * `sm` and `md` are looked up by the `size` prop, so their names must match its values.
 */
const styles = StyleSheet.create({
  badge: {
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderRadius: 999,
  },
  sm: { paddingHorizontal: 8, paddingVertical: 1 },
  md: { paddingHorizontal: 12, paddingVertical: 3 },
  label: { flexShrink: 1, textAlign: 'center' },
})
