import { RefusedTask } from './task-form'

export const refused = { forms: [RefusedTask] }
