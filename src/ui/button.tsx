import type { ReactNode, Ref } from 'react'
import {
  ActivityIndicator,
  Pressable,
  StyleSheet,
  type GestureResponderEvent,
  type PressableProps,
  type StyleProp,
  type View,
  type ViewStyle,
} from 'react-native'
import { lightTap } from '@/platform/haptics'
import { Colors, type ColorName } from './colors'
import { Text } from './text'

type Variant = 'primary' | 'secondary' | 'ghost' | 'danger' | 'outline'
type Size = 'sm' | 'md' | 'lg'

export type ButtonProps = Omit<PressableProps, 'children' | 'style' | 'onPress'> & {
  label: string
  onPress?: (event: GestureResponderEvent) => void
  variant?: Variant
  /** Replaces the variant's text colour; an outline has the same colour. */
  color?: ColorName
  size?: Size
  loading?: boolean
  disabled?: boolean
  icon?: ReactNode
  /** "left" is before the label in reading order, "right" after it. */
  iconPosition?: 'left' | 'right'
  fullWidth?: boolean
  style?: StyleProp<ViewStyle>
  ref?: Ref<View>
}

const looks: Record<Variant, { fill?: ColorName; text: ColorName; border?: ColorName }> = {
  primary: { fill: 'primary', text: 'primaryForeground', border: 'primary' },
  secondary: { fill: 'secondary', text: 'secondaryForeground', border: 'secondary' },
  ghost: { text: 'primary' },
  danger: { fill: 'destructive', text: 'destructiveForeground', border: 'destructive' },
  outline: { text: 'primary', border: 'primary' },
}

const sizes = {
  sm: { box: { minHeight: 36, paddingHorizontal: 12, paddingVertical: 4 }, text: 13, slop: 4 },
  md: { box: { minHeight: 46, paddingHorizontal: 18, paddingVertical: 8 }, text: 15, slop: 0 },
  lg: { box: { minHeight: 54, paddingHorizontal: 24, paddingVertical: 10 }, text: 17, slop: 0 },
}

const paint = (name?: ColorName) => (name ? Colors.light[name] : 'transparent')

export function Button({
  label,
  onPress,
  variant = 'primary',
  color,
  size = 'md',
  loading = false,
  disabled = false,
  icon,
  iconPosition = 'left',
  fullWidth = false,
  style,
  ...rest
}: ButtonProps) {
  const { fill, text, border } = looks[variant]
  const textColor = color ?? text
  const borderColor = variant === 'outline' ? textColor : border
  const blocked = disabled || loading
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled: blocked, busy: loading }}
      hitSlop={sizes[size].slop}
      {...rest}
      disabled={blocked}
      onPress={(event) => {
        lightTap()
        onPress?.(event)
      }}
      style={({ pressed }) => [
        styles.button,
        sizes[size].box,
        { backgroundColor: paint(fill), borderColor: paint(borderColor) },
        fullWidth && styles.fullWidth,
        { opacity: blocked ? 0.5 : pressed ? 0.75 : 1 },
        style,
      ]}
    >
      {loading ? (
        <ActivityIndicator size="small" color={paint(textColor)} />
      ) : (
        <>
          {iconPosition === 'left' && icon}
          <Text weight="semibold" size={sizes[size].text} color={textColor} style={styles.label}>
            {label}
          </Text>
          {iconPosition === 'right' && icon}
        </>
      )}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderWidth: 1,
    borderRadius: Colors.radius,
  },
  fullWidth: { width: '100%' },
  label: { textAlign: 'center', flexShrink: 1 },
})
