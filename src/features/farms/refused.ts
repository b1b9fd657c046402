import { RefusedFarm } from './creation/add-farm'

export const refused = { forms: [RefusedFarm] }
