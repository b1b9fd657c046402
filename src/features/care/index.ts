export { CARE_TASK_TYPE_LABELS, carePhotoFolder, type CareTask, shownStatus } from './care-task'
export { readOpenCareTasks, useMyTasks, useUpdateTaskStatus } from './use-care-tasks'
export { MonthlyCareTab } from './monthly/monthly-care-tab'
export { CareProgramTab } from './program/care-program-tab'
