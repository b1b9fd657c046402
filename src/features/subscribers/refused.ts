/*
 * Gives the request that ends support browsing its Arabic name.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'

export const refused: RefusedArea = {
  records: {},
  steps: { '/subscriptions/*/end-support': 'إنهاء تصفح حساب مشترك' },
}
