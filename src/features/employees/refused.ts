import { RefusedEmployee } from './employee-form-modal'

export const refused = { forms: [RefusedEmployee] }
