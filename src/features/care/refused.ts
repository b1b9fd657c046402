import { RefusedCareTask } from './monthly/create-task-modal'
import { RefusedProgramTask } from './program/add-task-modal'

export const refused = { forms: [RefusedCareTask, RefusedProgramTask] }
