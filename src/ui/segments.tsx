/*
 * Draws a bar of buttons and fills the one whose value equals `value`. It keeps no choice of its
 * own: a press calls `onChange`, and the fill moves only once the parent passes the new value
 * back.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { colorOf, Colors, QUIET_INK } from './colors'
import { Icon, type IconName } from './icon'
import { Text } from './text'

type SegmentsProps<Value> = {
  /**
   * Each value must be unique, as it is also the React key. `color` shows only while the option is
   * chosen, with `primary` as its default.
   */
  options: readonly { value: Value; label: string; icon?: IconName; color?: string }[]
  value: Value
  /**
   * Also called when the option that is already chosen is pressed.
   */
  onChange: (value: Value) => void
}

/** A few choices of equal width, one of them chosen. From four on, icons are above the words. */
export function Segments<Value extends string>({ options, value, onChange }: SegmentsProps<Value>) {
  return (
    <View style={styles.segments}>
      {options.map((option) => {
        // If no option has the current value, none is filled.
        const selected = option.value === value
        const ink = selected ? 'primaryForeground' : QUIET_INK
        return (
          <Pressable
            key={option.value}
            accessibilityRole="button"
            accessibilityLabel={option.label}
            accessibilityState={{ selected }}
            aria-pressed={selected}
            onPress={() => onChange(option.value)}
            style={[
              styles.segment,
              options.length > 3 && styles.stacked,
              selected && { backgroundColor: colorOf(option.color ?? 'primary') },
            ]}
          >
            {option.icon ? <Icon name={option.icon} size={14} color={ink} /> : null}
            <Text weight="semibold" size={12} color={ink} style={styles.label}>
              {option.label}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}

/**
 * `flex: 1` makes the widths equal whatever the labels' lengths. `stacked` is listed after
 * `segment` where they are applied, so its column direction and smaller padding win.
 */
const styles = StyleSheet.create({
  segments: {
    flexDirection: 'row',
    padding: 3,
    borderRadius: Colors.radius,
    backgroundColor: Colors.light.muted,
  },
  segment: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    minHeight: 44,
    paddingHorizontal: 4,
    borderRadius: Colors.radius - 2,
  },
  stacked: { flexDirection: 'column', gap: 0, paddingHorizontal: 0, paddingVertical: 4 },
  label: { flexShrink: 1, textAlign: 'center' },
})
