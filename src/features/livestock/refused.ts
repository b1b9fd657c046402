import { RefusedRegisterEntry } from './refused-register-entry'

export const refused = { forms: [RefusedRegisterEntry] }
