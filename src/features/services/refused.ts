/*
 * Gives the refused area the two service forms to reopen and a label for `/services` records.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'
import { KeptServiceProgress } from './kept-progress'
import { RefusedService } from './service-form'

export const refused: RefusedArea = {
  forms: [RefusedService, KeptServiceProgress],
  records: { '/services': 'خدمة' },
}
