/*
 * Builds two badge tables from the shared farm labels, one for a farm's card and one for its own
 * page, differing only in their variants.
 */
import { FARM_STATUS_LABELS } from '@/features/farm-records'
import type { BadgeVariant } from '@/ui/badge'
import type { StatusTable } from '@/ui/status-badge'

/**
 * Runs over the labels, so a status without a variant keeps its label, and a variant without a
 * label is dropped.
 */
const farmStatuses = (variants: Record<string, BadgeVariant>): StatusTable =>
  Object.fromEntries(
    Object.entries(FARM_STATUS_LABELS).map(([key, label]) => [
      key,
      { label, variant: variants[key] },
    ]),
  )

/** On a farm's card. */
export const FARM_STATUS_BADGES = farmStatuses({
  active: 'success',
  under_management: 'info',
  suspended: 'warning',
})

/** On a farm's own page. */
export const FARM_DETAIL_STATUS_BADGES = farmStatuses({
  active: 'success',
  under_management: 'info',
  inactive: 'warning',
  suspended: 'danger',
})
