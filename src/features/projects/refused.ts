import { RefusedDailyRecord } from './daily/form/entry-form'
import { RefusedProject } from './forms/add-project-modal'

export const refused = { forms: [RefusedDailyRecord, RefusedProject] }
