export { GENERAL_TASK_TYPE_LABELS } from '@/lib/work-types'
export {
  type GeneralTask,
  useGeneralTasks,
  useGeneralTaskWrites,
  withWaitingGeneralTask,
} from './general-task'
