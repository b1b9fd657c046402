export { carePhotoFolder, type CareTask } from './care-task'
export {
  asCareTaskWrite,
  readOpenCareTasks,
  useMyTasks,
  useUpdateTaskStatus,
} from './use-care-tasks'
export { MonthlyCareTab } from './monthly/monthly-care-tab'
export { CareProgramTab } from './program/care-program-tab'
