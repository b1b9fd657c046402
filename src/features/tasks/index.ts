export { GENERAL_TASK_TYPE_LABELS } from '@/lib/work-types'
export {
  GENERAL_TASK_STATUS,
  type GeneralTask,
  useGeneralTasks,
  useGeneralTaskWrites,
  withWaitingGeneralTask,
} from './general-task'
