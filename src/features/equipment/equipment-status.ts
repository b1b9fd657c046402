/*
 * Lists the five equipment statuses with their labels and badge variants, and finds one by its
 * stored value. The colours are kept in a separate table under the same values.
 */
import type { BadgeVariant } from '@/ui/badge'

type EquipmentStatus = { value: string; label: string; variant: BadgeVariant }

const EQUIPMENT_STATUSES: EquipmentStatus[] = [
  { value: 'available', label: 'متاحة', variant: 'success' },
  { value: 'in_use', label: 'قيد الاستخدام', variant: 'info' },
  { value: 'under_maintenance', label: 'تحت الصيانة', variant: 'warning' },
  { value: 'damaged', label: 'تالفة', variant: 'danger' },
  { value: 'retired', label: 'مسحوبة', variant: 'muted' },
]

/** A status that is not known shows as it is stored. */
export const getStatusConfig = (status: string): EquipmentStatus =>
  EQUIPMENT_STATUSES.find(({ value }) => value === status) ?? {
    value: status,
    label: status,
    variant: 'default',
  }

/**
 * A status that is not listed gives undefined here, although the type says string, so a reader
 * needs a fallback colour.
 */
export const EQUIPMENT_STATUS_COLORS: Record<string, string> = {
  available: '#16a34a',
  in_use: '#2563eb',
  under_maintenance: '#d97706',
  damaged: '#dc2626',
  retired: '#64748b',
}
