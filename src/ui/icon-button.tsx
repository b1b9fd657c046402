import { Pressable, StyleSheet, type StyleProp, type ViewStyle } from 'react-native'
import type { ColorName } from './colors'
import { Icon, type IconName } from './icon'

type IconButtonProps = {
  icon: IconName
  /** What a screen reader says. */
  label: string
  onPress: () => void
  size?: number
  color?: ColorName | (string & {})
  disabled?: boolean
  style?: StyleProp<ViewStyle>
}

/** An icon as a button: large enough for a thumb, and low enough to fit into a text field. */
export function IconButton({
  icon,
  label,
  onPress,
  size = 20,
  color = 'mutedForeground',
  disabled,
  style,
}: IconButtonProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled: !!disabled }}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        { opacity: disabled ? 0.4 : pressed ? 0.6 : 1 },
        style,
      ]}
    >
      <Icon name={icon} size={size} color={color} />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    width: 44,
    height: 44,
    marginHorizontal: -8,
    alignItems: 'center',
    justifyContent: 'center',
  },
})
