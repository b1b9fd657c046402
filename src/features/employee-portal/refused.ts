/*
 * Registers the employee's note form and the name for records under `/employee/notes` with the
 * handling of refused records.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedNote } from './requests/new-note-modal'

export const refused: RefusedArea = {
  forms: [RefusedNote],
  records: { '/employee/notes': 'ملاحظة' },
}
