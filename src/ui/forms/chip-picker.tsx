import { FieldFrame } from '../field-frame'
import { FilterChip, FilterChipRow } from '../filter-chip'
import type { Option } from '../option-sheet'

type ChipPickerProps = {
  label: string
  value: string
  options: readonly Option[]
  /** Called with an empty text when the chosen chip is tapped again. */
  onSelect: (value: string) => void
  /** For a choice that always has to be made: tapping it again changes nothing. */
  keepsChoice?: boolean
  error?: string | null
}

/** One of a few choices, all in sight. */
export function ChipPicker({
  label,
  value,
  options,
  onSelect,
  keepsChoice = false,
  error,
}: ChipPickerProps) {
  return (
    <FieldFrame label={label} error={error}>
      <FilterChipRow
        plain
        role="group"
        aria-label={label}
        contentContainerStyle={{ paddingHorizontal: 0 }}
      >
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
      </FilterChipRow>
    </FieldFrame>
  )
}
