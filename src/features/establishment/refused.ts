/*
 * Names in Arabic what a write to a farm's paths concerns, with `*` in place of the farm's id.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'

export const refused: RefusedArea = {
  records: {
    '/farms/*/infrastructure': 'بنية تحتية',
    '/farms/*/phases': 'مرحلة',
    '/farms/*/phases/bulk': 'المراحل المعيارية',
  },
  steps: { '/farms/*/phases/sync': 'تحديث مرحلة' },
}
