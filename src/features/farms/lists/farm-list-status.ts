import { FARM_STATUS_BADGES, FARM_STATUS_LABELS } from '../vocabulary/farm-status'

/** The lists also meet farms that were set aside by earlier releases. */
export const FARM_LIST_STATUS_LABELS: Record<string, string> = {
  ...FARM_STATUS_LABELS,
  archived: 'مؤرشفة',
  paused: 'متوقفة',
}

export const FARM_LIST_STATUS_BADGES = FARM_STATUS_BADGES

export const FARM_LIST_STATUS_FILTERS = [
  { value: 'all', label: 'الكل' },
  { value: 'active', label: 'نشطة' },
  { value: 'under_management', label: 'تحت الإدارة' },
  { value: 'suspended', label: 'موقوفة' },
  { value: 'completed', label: 'مكتملة' },
  { value: 'inactive', label: 'غير نشطة' },
]
