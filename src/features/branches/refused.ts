/*
 * Gathers the form and the Arabic noun used for refused branch records.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedBranch } from './branch-form-modal'

export const refused: RefusedArea = {
  forms: [RefusedBranch],
  records: { '/branches': 'فرع' },
}
