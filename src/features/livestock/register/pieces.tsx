/*
 * Holds small pieces for forms and cards: a section heading, tiles for facts and a tinted button
 * with a frameless variant. They keep no state, so everything they show comes from their props.
 * `Toggle` passes its props on to `ActionBtn` but sets `style` last, so a style from its caller is
 * lost.
 */
import { Pressable, StyleSheet, View, type ViewStyle } from 'react-native'
import { Colors, HUES, tintOf } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { Row } from '@/ui/layout'
import { Text } from '@/ui/text'

/** Opens a section of a form. */
export const SectionHeader = ({ title, color = HUES.blue }: { title: string; color?: string }) => (
  <Row>
    <Text weight="bold" color={color} accessibilityRole="header">
      {title}
    </Text>
    <View style={styles.rule} />
  </Row>
)

/**
 * The label serves as the React key as well, so two facts in one list need different labels.
 */
export type Info = {
  label: string
  /**
   * The types allow false so that a fact can be written as `condition && value`. A count of 0
   * still gets a tile; an empty text doesn't.
   */
  value: string | number | false | null | undefined
  color?: string
}

/** Facts as small tiles; one without a value is left out. */
export const InfoChips = ({ infos }: { infos: Info[] }) => (
  <Row wrap gap={6}>
    {infos.map(({ label, value, color }) =>
      value || value === 0 ? (
        <View
          key={label}
          accessible
          accessibilityLabel={`${label}: ${value}`}
          style={[styles.chip, { backgroundColor: tintOf(color ?? HUES.grey) }]}
        >
          <Text size={11} color="mutedForeground">
            {label}
          </Text>
          <Text weight="semibold" size={13} color={color}>
            {value}
          </Text>
        </View>
      ) : null,
    )}
  </Row>
)

type ActionBtnProps = {
  label: string
  color: string
  icon?: IconName
  /** What a screen reader says, where the label alone does not tell it from its neighbours. */
  spoken?: string
  /**
   * A toggle's caller keeps this state and passes it in; the button only announces it.
   */
  expanded?: boolean
  /**
   * Blocks presses and draws the button at half opacity, the same look as while it is pressed.
   */
  disabled?: boolean
  onPress: () => void
  style?: ViewStyle
}

/**
 * The caller's `style` is last in the array, so it can override the frame and the tint that
 * `color` gives. `hitSlop` widens the touch area by 4 on each side without changing the layout.
 */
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

/** Unfolds a part of a card. */
export const Toggle = (props: ActionBtnProps) => <ActionBtn {...props} style={styles.bare} />

/**
 * `rule` fills the width that a heading leaves free. `bare` overrides parts of `action`, but its
 * minimum size and centring remain.
 */
const styles = StyleSheet.create({
  rule: { flex: 1, height: 1, backgroundColor: Colors.light.border },
  chip: { maxWidth: '100%', paddingHorizontal: 10, paddingVertical: 4, borderRadius: 8 },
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
