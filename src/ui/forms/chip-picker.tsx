import { type Ref, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import type { Option } from '@/lib/labels'
import { FieldFrame } from '../fields/field-frame'
import { FilterChip, FilterChipRow } from '../lists/filter-chip'
import type { IconName } from '../icon'
import { type FocusRef, useFocusable } from '../sheets/reveal'

type ChipPickerProps = {
  label: string
  value: string
  /** A chosen chip is filled with its option's colour, where that has one. */
  options: readonly (Option & { color?: string; icon?: IconName })[]
  /** Called with an empty text when the chosen chip is tapped again. */
  onSelect: (value: string) => void
  /** For a choice that always has to be made: tapping it again changes nothing. */
  keepsChoice?: boolean
  /** For many choices: a row that scrolls sideways. What was chosen when it opened comes first. */
  oneRow?: boolean
  required?: boolean
  error?: string | null
  ref?: FocusRef
}

/** One of a few choices, which are all in sight unless `oneRow`. */
export function ChipPicker({
  label,
  value,
  options,
  onSelect,
  keepsChoice = false,
  oneRow,
  required,
  error,
  ref,
}: ChipPickerProps) {
  const control = useFocusable(ref)
  const [first] = useState(value)
  const leads = (option: Option) => option.value === first
  const chips = (
    <Chips
      firstChip={control}
      label={label}
      options={
        oneRow ? [...options.filter(leads), ...options.filter((option) => !leads(option))] : options
      }
      chosen={[value]}
      onToggle={(tapped) => onSelect(tapped === value && !keepsChoice ? '' : tapped)}
    />
  )
  return (
    <FieldFrame label={label} required={required} error={error}>
      {oneRow ? (
        <FilterChipRow plain contentContainerStyle={styles.row}>
          {chips}
        </FilterChipRow>
      ) : (
        chips
      )}
    </FieldFrame>
  )
}

type ChipsProps = Pick<ChipPickerProps, 'label' | 'options'> & {
  chosen: readonly string[]
  onToggle: (value: string) => void
  firstChip?: Ref<View>
}

/** Any number of a few choices. Use `bare` under a heading that says the label already. */
export const MultiChipPicker = ({ bare, ...chips }: ChipsProps & { bare?: boolean }) =>
  bare ? (
    <Chips {...chips} />
  ) : (
    <FieldFrame label={chips.label}>
      <Chips {...chips} />
    </FieldFrame>
  )

const Chips = ({ label, options, chosen, onToggle, firstChip }: ChipsProps) => (
  <View role="group" aria-label={label} style={styles.chips}>
    {options.map((option, index) => (
      <FilterChip
        ref={index === 0 ? firstChip : undefined}
        key={option.value}
        label={option.label}
        icon={option.icon}
        accent={option.color ?? 'primary'}
        selected={chosen.includes(option.value)}
        onPress={() => onToggle(option.value)}
      />
    ))}
  </View>
)

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8, rowGap: 4 },
  row: { paddingHorizontal: 0, paddingVertical: 0 },
})
