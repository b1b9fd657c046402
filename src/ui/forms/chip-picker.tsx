import { StyleSheet, View } from 'react-native'
import type { Option } from '@/lib/labels'
import { FieldFrame } from '../field-frame'
import { FilterChip } from '../filter-chip'

type ChipPickerProps = {
  label: string
  value: string
  options: readonly Option[]
  /** Called with an empty text when the chosen chip is tapped again. */
  onSelect: (value: string) => void
  /** For a choice that always has to be made: tapping it again changes nothing. */
  keepsChoice?: boolean
  required?: boolean
  error?: string | null
}

/** One of a few choices, all in sight: a chosen one beyond the edge would look like none. */
export function ChipPicker({
  label,
  value,
  options,
  onSelect,
  keepsChoice = false,
  required,
  error,
}: ChipPickerProps) {
  return (
    <FieldFrame label={label} required={required} error={error}>
      <View role="group" aria-label={label} style={styles.chips}>
        {options.map((option) => {
          const selected = option.value === value
          return (
            <FilterChip
              key={option.value}
              label={option.label}
              accent="primary"
              selected={selected}
              onPress={() => onSelect(selected && !keepsChoice ? '' : option.value)}
            />
          )
        })}
      </View>
    </FieldFrame>
  )
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8, rowGap: 4 },
})
