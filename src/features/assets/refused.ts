/*
 * Pairs the asset form and Arabic record names with the asset paths, where `*` stands for an id.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedAsset } from './asset-form'

export const refused: RefusedArea = {
  forms: [RefusedAsset],
  records: {
    '/assets': 'أصل',
    '/assets/*/custody-logs': 'عهدة',
    '/assets/*/maintenance-logs': 'صيانة',
  },
}
