/*
 * Holds the Arabic labels, badge variants and selectable options for a farm's status. Labels and
 * badges are looked up by the stored key, while the options are arrays because their order
 * matters.
 */
import type { BadgeVariant } from '@/ui/badge'

export const FARM_STATUS_LABELS: Record<string, string> = {
  active: 'نشطة',
  inactive: 'غير نشطة',
  under_management: 'تحت الإدارة',
  suspended: 'موقوفة',
  completed: 'مكتملة',
}

/** A status that is not here takes the muted badge. */
export const FARM_STATUS_BADGES: Record<string, BadgeVariant> = {
  active: 'success',
  inactive: 'muted',
  under_management: 'accent',
  suspended: 'warning',
  completed: 'muted',
}

export const FARM_STATUS_OPTIONS_MANAGE = [
  { value: 'active', label: 'نشطة' },
  { value: 'under_management', label: 'تحت الإدارة' },
  { value: 'inactive', label: 'غير نشطة' },
  { value: 'suspended', label: 'موقوفة' },
  { value: 'completed', label: 'مكتملة' },
]

/**
 * Filtered from the list above, so order and labels stay in step: active, inactive, suspended,
 * completed.
 */
export const FARM_STATUS_OPTIONS_ESTABLISH = FARM_STATUS_OPTIONS_MANAGE.filter(
  ({ value }) => value !== 'under_management',
)
