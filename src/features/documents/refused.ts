/*
 * Gives `/company-settings` the Arabic name under which a refusal concerns it.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'

export const refused: RefusedArea = {
  records: { '/company-settings': 'إعدادات الشركة' },
}
