import { useEffect, useEffectEvent } from 'react'
import { useFormContext } from 'react-hook-form'
import { useBranchChoices } from '@/lib/choices'
import { leftToRight } from '@/lib/text/left-to-right'
import { entriesOf } from './entries'

const { SelectEntry } = entriesOf<{ branch_id: string }>()

const nameWithCode = (name: string, code?: string | null) => `${name} (${leftToRight(code ?? '')})`

type BranchEntryProps = {
  /** The record's branch, which may have been archived since. */
  saved?: { id: string; name: string; code: string } | null
  label?: string
  placeholder?: string
  /** What the choice of no branch is called. */
  none?: string
  /** Fills the field with the first active branch, as soon as there is one. */
  beginsWithFirst?: boolean
}

/** The branch that somebody belongs to; left out in a company without branches. */
export function BranchEntry({ saved, beginsWithFirst, ...words }: BranchEntryProps) {
  const { setValue } = useFormContext<{ branch_id: string }>()
  const first = useBranchChoices().options[0]?.value
  const isRead = first !== undefined
  const begin = useEffectEvent(() => {
    if (beginsWithFirst && first) setValue('branch_id', first)
  })
  useEffect(() => {
    if (isRead) begin()
  }, [isRead])
  const { options, ...state } = useBranchChoices({ inactiveToo: true })
  if (options.length === 0 && !state.loading && !state.failure) return null
  return (
    <SelectEntry
      name="branch_id"
      label="الفرع (اختياري)"
      placeholder="اختر..."
      {...words}
      {...state}
      options={options.map(({ value, label, detail }) => ({
        value,
        label: nameWithCode(label, detail),
      }))}
      current={saved && { value: saved.id, label: nameWithCode(saved.name, saved.code) }}
    />
  )
}
