export {
  GENERAL_TASK_STATUS,
  GENERAL_TASK_TYPE_LABELS,
  type GeneralTask,
  useGeneralTasks,
  useGeneralTaskWrites,
  withWaitingGeneralTask,
} from './general-task'
