import { GENERAL_TASK_TYPE_LABELS, PRIORITIES, WORK_STATUS_LABELS } from '@/features/work'
import type { RefusedArea } from '@/ui/forms/refused-area'
import { KeptTask, KeptTaskProgress } from './kept-task'
import { RefusedTask } from './task-form'

export const refused: RefusedArea = {
  forms: [RefusedTask, KeptTask, KeptTaskProgress],
  writes: {
    '/general-tasks': {
      kind: 'مهمة',
      fields: {
        task_type: ['نوع المهمة', GENERAL_TASK_TYPE_LABELS],
        priority: ['الأولوية', PRIORITIES],
        status: ['الحالة', WORK_STATUS_LABELS],
      },
    },
  },
}
