/*
 * Gives the Arabic words, badge variants and colours for the types and statuses of equipment. The
 * keys are the stored values, so changing one cuts existing records off from their words.
 */
import { labelOf } from '@/lib/labels'
import { HUES } from '@/ui/colors'
import { statusOf, type StatusTable } from '@/ui/status-badge'

export const EQUIPMENT_TYPES = {
  tractor: 'جرار',
  car: 'سيارة',
  sprayer: 'رشاش',
  pump: 'مضخة',
  generator: 'مولد كهربائي',
  harvester: 'حصادة',
  plow: 'محراث',
  irrigation: 'معدات ري',
  loader: 'رافعة / لودر',
  tank: 'خزان',
  other: 'أخرى',
}

export const getTypeLabel = (type: string) => labelOf(EQUIPMENT_TYPES, type)

export const EQUIPMENT_STATUSES: StatusTable = {
  available: { label: 'متاحة', variant: 'success' },
  in_use: { label: 'قيد الاستخدام', variant: 'info' },
  under_maintenance: { label: 'تحت الصيانة', variant: 'warning' },
  damaged: { label: 'تالفة', variant: 'danger' },
  retired: { label: 'مسحوبة', variant: 'muted' },
}

/**
 * A status that is not in the table keeps its own name: a stored 'lost' is labelled 'lost'.
 */
export const getStatusConfig = (status: string) => statusOf(EQUIPMENT_STATUSES, status)

/** Only for a farm's overview. */
export const EQUIPMENT_STATUS_COLORS: Record<string, string> = {
  available: HUES.green,
  in_use: HUES.azure,
  under_maintenance: HUES.amber,
  damaged: HUES.red,
  retired: HUES.slate,
}
