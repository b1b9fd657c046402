import type { Option } from '../option-sheet'
import { SelectField } from '../select-field'

type SelectPickerProps = {
  label: string
  value: string
  options: readonly Option[]
  /** Called with an empty text for "none of them". */
  onSelect: (value: string) => void
  required?: boolean
  error?: string | null
  loading?: boolean
}

/** A choice from a list that may also be left open. */
export function SelectPicker({ onSelect, ...field }: SelectPickerProps) {
  return (
    <SelectField
      {...field}
      onChange={onSelect}
      placeholder={`اختر ${field.label}`}
      none="— بدون تحديد —"
    />
  )
}
