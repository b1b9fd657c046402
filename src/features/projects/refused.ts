/*
 * Gathers this feature's three components for refused entries and gives an Arabic name to each
 * path pattern, with `*` standing where a path varies.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedDailyRecord } from './daily/form/entry-form'
import { RefusedProject } from './forms/add-project-modal'
import { RefusedNurseryEntry } from './nursery/refused-nursery-entry'

export const refused: RefusedArea = {
  forms: [RefusedDailyRecord, RefusedProject, RefusedNurseryEntry],
  records: {
    '/farms/*/projects': 'مشروع',
    '/daily-records': 'سجل يومي',
    '/nursery/items': 'صنف مشتل',
    '/nursery/items/*/sell': 'بيع من المشتل',
    '/nursery/items/*/restock': 'إنتاج المشتل',
    '/nursery/cost': 'تكلفة المشتل',
  },
}
