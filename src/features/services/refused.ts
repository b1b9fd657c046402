import { RefusedService } from './service-form'

export const refused = { forms: [RefusedService] }
