/*
 * Describes refused writes to `/employee/notes`: which form takes them up, and the words for their
 * fields.
 */
import { NOTE_TYPE_META } from '@/features/employees'
import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedNote } from './requests/new-note-modal'

export const refused: RefusedArea = {
  forms: [RefusedNote],
  writes: {
    '/employee/notes': {
      kind: 'ملاحظة',
      fields: { type: ['النوع', NOTE_TYPE_META], body: 'المحتوى', attachment_url: 'المرفق' },
    },
  },
}
