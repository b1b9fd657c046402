/*
 * Registers the customer form and record label for refused changes.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedCustomer } from './customer-form-modal'

export const refused: RefusedArea = {
  forms: [RefusedCustomer],
  records: { '/customers': 'عميل / مستثمر' },
}
