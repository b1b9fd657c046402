export {
  type GeneralTask,
  taskPhotoFolders,
  useGeneralTasks,
  useGeneralTaskWrites,
  withWaitingGeneralTask,
} from './general-task'
