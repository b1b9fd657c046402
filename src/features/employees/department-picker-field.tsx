/*
 * Renders the form's department field in one of two ways: a list of existing names or a text field
 * for a new one. Both write to the same `department` value, so the form does not know which was
 * used. `chosenBefore` holds the mode as well as the name to return to.
 */
import { useState } from 'react'
import { apiGet } from '@/lib/api'
import { useRecord, WEEK } from '@/lib/records'
import { Button } from '@/ui/button'
import { FormField } from '@/ui/fields/form-field'
import { useEntry } from '@/ui/forms/entries'
import { Icon } from '@/ui/icon'
import { Column } from '@/ui/layout'
import { SelectField } from '@/ui/fields/select-field'

/**
 * A department is only a name, so value and label are the same.
 */
const optionOf = (name: string) => ({ value: name, label: name })

/** Chooses one of the company's departments, or takes the name of a new one. */
export function DepartmentPickerField() {
  const { value, onChange } = useEntry('department', 'القسم')
  const { data: departments = [], error } = useRecord({
    key: ['departments'],
    // Returns plain names. They are also kept on the phone for a week, so choosing works without a
    // connection.
    read: () => apiGet<string[]>('/employees/departments'),
    offlineCopy: { key: 'departments', seconds: WEEK },
  })
  // While a new department is typed: the one chosen before, which stays if the name is left empty.
  const [chosenBefore, setChosenBefore] = useState<string | null>(null)
  // Compared with null, because an empty string is a valid case: a new name is being typed and no
  // department was chosen before.
  const isNew = chosenBefore !== null
  const [typed, setTyped] = useState('')
  // The field keeps the raw text, so spaces between words can be typed, while the form gets the
  // trimmed name. If `Sales` was chosen before, typing ` HR ` sets `HR`, and clearing the field
  // sets `Sales` again.
  const type = (name: string) => {
    setTyped(name)
    onChange(name.trim() || chosenBefore!)
  }
  // Switching does not touch the form's value. On the way back, a typed name therefore stays
  // chosen, and `current` lets the list show it although it is not among the departments yet.
  const switchEntry = () => {
    setTyped('')
    setChosenBefore(isNew ? null : value)
  }
  return (
    <Column gap={2}>
      {isNew ? (
        <FormField
          label="القسم"
          placeholder="اسم القسم الجديد"
          autoFocus
          value={typed}
          onChangeText={type}
        />
      ) : (
        <SelectField
          label="القسم"
          placeholder="اختر أو أضف قسماً..."
          none={value ? 'بدون قسم' : undefined}
          options={departments.map(optionOf)}
          current={optionOf(value)}
          failure={error}
          value={value}
          onChange={(name) => onChange(name)}
        />
      )}
      <Button
        size="sm"
        variant="ghost"
        label={isNew ? 'اختر القسم' : 'إضافة قسم جديد'}
        icon={<Icon name={isNew ? 'layers' : 'plus'} size={14} color="primary" />}
        style={{ alignSelf: 'flex-start' }}
        onPress={switchEntry}
      />
    </Column>
  )
}
