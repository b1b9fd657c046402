/*
 * Tells the refused area which task forms can reopen and what to call the record.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'
import { KeptTask, KeptTaskProgress } from './kept-task'
import { RefusedTask } from './task-form'

export const refused: RefusedArea = {
  forms: [RefusedTask, KeptTask, KeptTaskProgress],
  records: { '/general-tasks': 'مهمة' },
}
