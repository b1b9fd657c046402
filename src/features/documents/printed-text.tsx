import { useWatch } from 'react-hook-form'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { entriesOf } from '@/ui/forms/entries'
import type { FormFieldProps } from '@/ui/fields/form-field'

const { TextEntry } = entriesOf<Record<string, string>>()

/**
 * A free text that is printed. Within Arabic, its field shows the groups of a number in reverse,
 * and people may try to correct that. So a hint shows how it is printed.
 */
export function PrintedText(entry: FormFieldProps & { name: string }) {
  const text: string = useWatch({ name: entry.name })
  const printed = withNumbersInOrder(text)
  const hints = [entry.hint, printed !== text && `يُطبع هكذا:\n${printed}`]
  return <TextEntry {...entry} hint={hints.filter(Boolean).join('\n')} multiline />
}
