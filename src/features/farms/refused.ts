/*
 * Names farm records in Arabic by request path, `*` standing for the farm's id.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedFarm } from './creation/add-farm'

export const refused: RefusedArea = {
  forms: [RefusedFarm],
  records: { '/farms': 'مزرعة', '/farms/*/employees': 'موظف من المزرعة', '/farms/*/files': 'ملف' },
}
