import { RefusedBranch } from './branch-form-modal'

export const refused = { forms: [RefusedBranch] }
