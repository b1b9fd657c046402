import { useState } from 'react'
import type { Choices } from '@/lib/choices'
import type { Option } from '@/lib/labels'
import { FilterChip, FilterChipRow } from './filter-chip'
import type { IconName } from '../icon'
import { OptionSheet } from '../fields/option-sheet'

/** Only so many options have a chip. The others are found by a search. */
const MAX_CHIPS = 24

type ChoiceChipsProps = Pick<Choices, 'options' | 'find'> & {
  /** The label of the first chip, which shows all. */
  all: string
  chosen: Option | null
  onChoose: (option: Option | null) => void
  accent?: string
  icon?: IconName
}

/** Filters a list by one of any number of options. A tap on the chosen one shows all again. */
export function ChoiceChips({
  all,
  options,
  find,
  chosen,
  onChoose,
  accent = 'primary',
  icon,
}: ChoiceChipsProps) {
  const [searching, setSearching] = useState(false)
  const isChosen = (option: Option) => option.value === chosen?.value
  const first = options.slice(0, MAX_CHIPS)
  const shown = chosen && !first.some(isChosen) ? [chosen, ...first] : first
  if (shown.length === 0) return null
  return (
    <>
      <FilterChipRow plain>
        <FilterChip
          accent={accent}
          icon={icon}
          label={all}
          selected={!chosen}
          onPress={() => onChoose(null)}
        />
        {options.length > MAX_CHIPS ? (
          <FilterChip icon="search" label="بحث" onPress={() => setSearching(true)} />
        ) : null}
        {shown.map((option) => (
          <FilterChip
            key={option.value}
            accent={accent}
            icon={icon}
            label={option.label}
            selected={isChosen(option)}
            onPress={() => onChoose(isChosen(option) ? null : option)}
          />
        ))}
      </FilterChipRow>
      <OptionSheet
        options={options}
        find={find}
        onChoose={onChoose}
        visible={searching}
        onClose={() => setSearching(false)}
        title={all}
        value={chosen?.value ?? ''}
      />
    </>
  )
}
