import { RefusedNote } from './requests/new-note-modal'

export const refused = { forms: [RefusedNote] }
