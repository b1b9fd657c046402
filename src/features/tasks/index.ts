export { GENERAL_TASK_TYPE_LABELS } from '@/features/work'
export {
  type GeneralTask,
  useGeneralTasks,
  useGeneralTaskWrites,
  withWaitingGeneralTask,
} from './general-task'
