import {
  CARE_TASK_TYPE_LABELS,
  PRIORITIES,
  RECURRENCE_LABELS,
  WORK_STATUS_LABELS,
} from '@/features/work'
import type { RefusedArea, WriteWords } from '@/ui/forms/refused-area'
import { KeptCareProgress, KeptProgramProgress } from './kept-progress'
import { RefusedCareTask } from './monthly/create-task-modal'
import { RefusedProgramTask } from './program/add-task-modal'

const careTask: WriteWords = {
  kind: 'مهمة رعاية',
  fields: {
    task_type: ['نوع المهمة', CARE_TASK_TYPE_LABELS],
    scheduled_date: 'الموعد',
    priority: ['الأولوية', PRIORITIES],
    status: ['الحالة', WORK_STATUS_LABELS],
    is_recurring: 'مهمة متكررة',
    recurrence_type: ['التكرار', RECURRENCE_LABELS],
    execution_date: 'تاريخ التنفيذ',
    execution_notes: 'ملاحظات التنفيذ',
  },
}

export const refused: RefusedArea = {
  forms: [RefusedCareTask, RefusedProgramTask, KeptCareProgress, KeptProgramProgress],
  writes: {
    '/farms/*/care-tasks': careTask,
    '/care-tasks': careTask,
    '/care-programs/tasks': careTask,
    '/care-programs/*/*/tasks': careTask,
    '/care-programs': { kind: 'برنامج رعاية', fields: { year_month: 'الشهر' } },
    '/task-logs': {
      kind: 'سجل مهمة',
      fields: { task_id: 'المهمة', status: ['الحالة', WORK_STATUS_LABELS] },
    },
    '/task-assignment-notify': {
      kind: 'إشعار بمهمة',
      verb: 'إرسال',
      fields: { assignee_id: 'الموظف', task_title: 'المهمة', farm_name: 'المزرعة' },
    },
  },
}
