/*
 * Draws the chips that filter a list, and the row that they scroll in. `FilterChips` maps options
 * to `FilterChip`s inside a `FilterChipRow`, and both parts can also be used on their own. None of
 * them stores what is chosen: a press only calls back, and a chip changes its look when the owner
 * passes new props.
 */
import type { ReactNode, Ref } from 'react'
import {
  Pressable,
  ScrollView,
  StyleSheet,
  View,
  type ScrollViewProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native'
import type { Option } from '@/lib/labels'
import { Colors, colorOf, type ColorName } from '../colors'
import { Icon, type IconName } from '../icon'
import { Text } from '../text'

type FilterChipProps = {
  label: string
  selected?: boolean
  onPress: () => void
  icon?: IconName
  /**
   * Any text is allowed, while an editor still suggests the names in `ColorName`. It colors the
   * chip only when selected.
   */
  accent?: ColorName | (string & {})
  style?: StyleProp<ViewStyle>
  testID?: string
  ref?: Ref<View>
}

export function FilterChip({
  label,
  selected = false,
  onPress,
  icon,
  accent = 'foreground',
  style,
  testID,
  ref,
}: FilterChipProps) {
  const fill = colorOf(accent)
  // An unselected chip keeps the `primary` ink whatever its `accent` is. A selected one has white
  // ink on the accent, so an accent must be dark enough to read white on.
  const ink = selected ? '#ffffff' : 'primary'
  return (
    <Pressable
      ref={ref}
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ selected }}
      aria-pressed={selected}
      onPress={onPress}
      style={styles.target}
      testID={testID}
    >
      <View
        style={[
          styles.chip,
          selected && [Colors.shadow.sm, { backgroundColor: fill, borderColor: fill }],
          style,
        ]}
      >
        {icon ? <Icon name={icon} size={14} color={ink} /> : null}
        <Text weight="bold" size={13} color={ink} numberOfLines={1}>
          {label}
        </Text>
      </View>
    </Pressable>
  )
}

type FilterChipRowProps = ScrollViewProps & {
  children?: ReactNode
  /** Without the band's background and lines. */
  plain?: boolean
}

export function FilterChipRow({
  plain = false,
  style,
  contentContainerStyle,
  ...rest
}: FilterChipRowProps) {
  // `rest` brings the `children`, and comes after the three settings above it so that a caller can
  // replace them. The styles come after `rest` and are merged, so a caller's style adds to the
  // row's own.
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      {...rest}
      style={[styles.row, !plain && styles.band, style]}
      contentContainerStyle={[styles.chips, contentContainerStyle]}
    />
  )
}

type FilterChipsProps<Value> = Pick<FilterChipRowProps, 'plain'> & {
  /**
   * Ties each option's `value` to `Value`, so that `onChange` gets the caller's own union of texts
   * instead of a plain string. The values are also keys, so they must differ.
   */
  options: readonly (Option & { value: Value })[]
  value: Value
  /**
   * Also runs for a tap on the chip that is already chosen, with the same value. Nothing here
   * clears the choice.
   */
  onChange: (value: Value) => void
}

/** A row of chips of which one is chosen. */
export function FilterChips<Value extends string>({
  options,
  value,
  onChange,
  plain,
}: FilterChipsProps<Value>) {
  return (
    <FilterChipRow plain={plain}>
      {options.map((option) => (
        <FilterChip
          key={option.value}
          label={option.label}
          accent={option.color}
          selected={option.value === value}
          onPress={() => onChange(option.value)}
        />
      ))}
    </FilterChipRow>
  )
}

const styles = StyleSheet.create({
  // Higher than the visible chip, so that a thumb can hit it.
  target: { minHeight: 44, justifyContent: 'center' },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 14,
    paddingVertical: 4,
    borderWidth: 1,
    borderRadius: 999,
    borderColor: Colors.light.primary,
    backgroundColor: Colors.light.background,
  },
  row: { flexGrow: 0, flexShrink: 0 },
  band: {
    backgroundColor: Colors.light.primaryLight,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: Colors.light.border,
  },
  chips: { flexDirection: 'row', gap: 8, paddingHorizontal: 16, paddingVertical: 4 },
})
