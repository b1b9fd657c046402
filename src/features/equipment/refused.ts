/*
 * Gives the Arabic word for the records under each path pattern; the asterisks stand where
 * farm-equipment.ts inserts ids.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'

export const refused: RefusedArea = {
  records: { '/farms/*/equipment': 'معدّة', '/farms/*/equipment/*/maintenance-logs': 'صيانة' },
}
