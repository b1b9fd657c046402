/*
 * Names the sales form and label for refused records, under the same path as `opportunityKind`.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedOpportunity } from './sales-forms'

export const refused: RefusedArea = {
  forms: [RefusedOpportunity],
  records: { '/sales': 'سجل مبيعات' },
}
