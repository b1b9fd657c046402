import type { ReactNode } from 'react'
import {
  Pressable,
  StyleSheet,
  View,
  type PressableProps,
  type StyleProp,
  type ViewProps,
  type ViewStyle,
} from 'react-native'
import { Colors } from './colors'

type CardProps = Omit<ViewProps, 'style'> & {
  children?: ReactNode
  elevation?: 'none' | 'sm' | 'md'
  padding?: number
  style?: StyleProp<ViewStyle>
  onPress?: PressableProps['onPress']
  disabled?: boolean
}

export function Card({ elevation = 'sm', padding = 16, style, onPress, ...rest }: CardProps) {
  const look = [
    styles.card,
    { padding },
    elevation !== 'none' && (elevation === 'sm' ? Colors.shadow.sm : Colors.shadow.md),
  ]
  if (!onPress) return <View {...rest} style={[look, style]} />
  return (
    <Pressable
      accessibilityRole="button"
      {...rest}
      onPress={onPress}
      style={({ pressed }) => [look, pressed && styles.pressed, style]}
    />
  )
}

const styles = StyleSheet.create({
  card: {
    backgroundColor: Colors.light.card,
    borderColor: Colors.light.border,
    borderWidth: 1,
    borderRadius: Colors.radius,
  },
  pressed: { opacity: 0.75 },
})
