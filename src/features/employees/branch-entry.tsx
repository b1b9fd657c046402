/*
 * Renders the form field for choosing a branch, with the code after each name. It writes to the
 * form's `branch_id`, so it has to stand inside a form that has this field.
 */
import { useBranchChoices } from '@/lib/choices'
import { entriesOf } from '@/ui/forms/entries'
import { leftToRight } from '@/ui/left-to-right'
import type { Person } from './employee'

const { SelectEntry } = entriesOf<{ branch_id: string }>()

/**
 * For example, a branch `Main` with the code `B1` reads `Main (B1)`. The code goes through
 * `leftToRight`, so that it keeps its order within Arabic text.
 */
const nameWithCode = (name: string, code?: string | null) => `${name} (${leftToRight(code ?? '')})`

/** The branch of an employee or a daily worker; left out in a company without branches. */
export function BranchEntry({ saved }: { saved: Person['branch'] }) {
  // Inactive branches are asked for too, so somebody who belongs to one can still be shown with
  // it.
  const { options, ...state } = useBranchChoices({ inactiveToo: true })
  // Empty options alone do not prove that there are no branches. While they load or after a
  // failure the field stays, so that its state can be seen.
  if (options.length === 0 && !state.loading && !state.failure) return null
  return (
    <SelectEntry
      name="branch_id"
      label="الفرع (اختياري)"
      placeholder="اختر..."
      {...state}
      options={options.map(({ value, label, detail }) => ({
        value,
        label: nameWithCode(label, detail),
      }))}
      current={saved && { value: saved.id, label: nameWithCode(saved.name, saved.code) }}
    />
  )
}
