import type { RefusedArea } from '@/ui/forms/refused-area'

/** Of what is done to subscribers, only the end of a look at their account may wait. */
export const refused: RefusedArea = {
  writes: { '/subscriptions/*/end-support': { verb: 'إنهاء', kind: 'تصفح حساب مشترك' } },
}
