import type { ComponentProps } from 'react'
import { useWatch } from 'react-hook-form'
import { useEmployeeChoices } from '@/lib/choices'
import { entriesOf } from '@/ui/forms/entries'

const { SelectEntry } = entriesOf<Record<string, string>>()

type EmployeePickerProps = Omit<ComponentProps<typeof SelectEntry>, 'options'>

/** The field in which a thing is given to an employee. `none` takes a choice back, so it needs one. */
export function EmployeePicker({ none = 'إزالة الموظف', ...entry }: EmployeePickerProps) {
  const chosen = useWatch({ name: entry.name })
  return (
    <SelectEntry
      {...entry}
      {...useEmployeeChoices()}
      title="اختر الموظف"
      emptyText="لا يوجد موظفون"
      none={chosen ? none : undefined}
    />
  )
}
