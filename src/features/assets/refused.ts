import { RefusedAsset } from './asset-form'

export const refused = { forms: [RefusedAsset] }
