import type { ComponentProps } from 'react'
import { useWatch } from 'react-hook-form'
import { useEmployeeChoices } from '@/lib/choices'
import { entriesOf } from '@/ui/forms/entries'

const { SelectEntry } = entriesOf<Record<string, string>>()

type EmployeePickerProps = Omit<ComponentProps<typeof SelectEntry>, 'options'>

/** The field that assigns a thing to an employee. `none` is offered only while somebody is chosen. */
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
