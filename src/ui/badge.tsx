import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { Colors, type ColorName } from './colors'
import { Text } from './text'

export type BadgeVariant =
  'default' | 'primary' | 'muted' | 'success' | 'warning' | 'danger' | 'info' | 'accent'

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
  size?: 'sm' | 'md'
  style?: StyleProp<ViewStyle>
}

export function Badge({ label, variant = 'default', size = 'md', style }: BadgeProps) {
  const [fill, text] = looks[variant]
  return (
    <View style={[styles.badge, styles[size], { backgroundColor: Colors.light[fill] }, style]}>
      <Text weight="semibold" size={size === 'sm' ? 11 : 13} color={text} style={styles.label}>
        {label}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  badge: { alignSelf: 'flex-start', borderRadius: 999 },
  sm: { paddingHorizontal: 8, paddingVertical: 1 },
  md: { paddingHorizontal: 12, paddingVertical: 3 },
  label: { textAlign: 'center' },
})
