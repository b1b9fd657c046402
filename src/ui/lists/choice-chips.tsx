import { useState } from 'react'
import type { Choices } from '@/lib/choices'
import type { Option } from '@/lib/labels'
import { FilterChip, FilterChipRow } from './filter-chip'
import type { IconName } from '../icon'
import { OptionSheet } from '../fields/option-sheet'

/** More chips than these nobody leafs through: the rest is found by searching. */
const MAX_CHIPS = 24

type ChoiceChipsProps = Pick<Choices, 'options' | 'find'> & {
  /** Names the first chip, which stands for no choice. */
  all: string
  chosen: Option | null
  onChoose: (option: Option | null) => void
  accent?: string
  icon?: IconName
}

/** Narrows a list to one of any number of things; a tap on the chosen one shows all again. */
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
