/*
 * Registers the care area's forms for refused entries and the Arabic names that belong to its
 * write paths.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'
import { KeptCareProgress, KeptProgramProgress } from './kept-progress'
import { RefusedCareTask } from './monthly/create-task-modal'
import { RefusedProgramTask } from './program/add-task-modal'

/**
 * A `*` stands where the path carries a farm's id or a month, as in `addedTaskKind`.
 */
export const refused: RefusedArea = {
  forms: [RefusedCareTask, RefusedProgramTask, KeptCareProgress, KeptProgramProgress],
  records: {
    '/farms/*/care-tasks': 'مهمة رعاية',
    '/care-tasks': 'مهمة رعاية',
    '/care-programs': 'برنامج رعاية',
    '/care-programs/tasks': 'مهمة رعاية',
    '/care-programs/*/*/tasks': 'مهمة رعاية',
    '/task-logs': 'سجل مهمة',
  },
  steps: { '/task-assignment-notify': 'إرسال إشعار بمهمة' },
}
