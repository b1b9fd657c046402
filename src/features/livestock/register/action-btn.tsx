/*
 * Draws a small tinted button whose single `color` sets the border, icon, text and background.
 * `Toggle` is the same button with its frame taken away; it sets `style` after the spread props,
 * so a style given by its caller has no effect.
 */
import { Pressable, StyleSheet, type ViewStyle } from 'react-native'
import { Colors, tintOf } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { Text } from '@/ui/text'

type ActionBtnProps = {
  label: string
  color: string
  icon?: IconName
  /** For screen readers, if several buttons have the same label. */
  spoken?: string
  /**
   * Leave it out for a button that doesn't open anything.
   */
  expanded?: boolean
  disabled?: boolean
  onPress: () => void
  style?: ViewStyle
}

export const ActionBtn = ({
  label,
  color,
  icon,
  spoken,
  expanded,
  disabled,
  onPress,
  style,
}: ActionBtnProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={spoken ?? label}
    aria-expanded={expanded}
    disabled={disabled}
    hitSlop={4}
    onPress={onPress}
    style={({ pressed }) => [
      styles.action,
      {
        borderColor: color,
        backgroundColor: tintOf(color),
        opacity: disabled || pressed ? 0.5 : 1,
      },
      style,
    ]}
  >
    {icon ? <Icon name={icon} size={14} color={color} /> : null}
    <Text weight="semibold" size={13} color={color} style={styles.actionLabel}>
      {label}
    </Text>
  </Pressable>
)

/** Shows and hides a part of a card. */
export const Toggle = (props: ActionBtnProps) => <ActionBtn {...props} style={styles.bare} />

/**
 * `bare` comes after `action` in the style array, so it clears the border, side padding and tint,
 * while the minimum width and height stay.
 */
const styles = StyleSheet.create({
  action: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    minWidth: 56,
    maxWidth: '100%',
    minHeight: 38,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderRadius: Colors.radius,
  },
  bare: { paddingHorizontal: 0, borderWidth: 0, backgroundColor: 'transparent' },
  actionLabel: { flexShrink: 1 },
})
