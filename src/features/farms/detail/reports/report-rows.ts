/*
 * Turns a farm and its infrastructure into plain rows of icon, label and value for the report,
 * with no rendering of its own. The two lists treat gaps differently: the farm's rows are always
 * there, whatever is recorded, while the infrastructure's rows appear only for what is known.
 */
import { amountOf } from '@/lib/amount'
import type { Farm, FarmInfrastructure } from '../../records/farm'
import {
  FENCE_TYPE_LABELS,
  FLOW_TYPE_LABELS,
  IRRIGATION_TYPE_LABELS,
  SOIL_TYPE_LABELS,
  tr,
  WATER_SOURCE_LABELS,
} from '../../vocabulary/farm-labels'
import { farmPlace } from '../farm-place'

type ReportRow = { icon: string; label: string; value: string | number }

const availability = (available: boolean) => (available ? 'متاحة ✓' : 'غير متاحة')

/**
 * The length and order of this list are fixed. The owner and the place bring their own dash, so a
 * gap there does not remove the row.
 */
export const farmRows = (farm: Farm): ReportRow[] => [
  { icon: '🔢', label: 'رقم المزرعة', value: farm.farm_code },
  { icon: '👨‍🌾', label: 'المالك', value: farm.owner_name || '—' },
  { icon: '📍', label: 'الموقع', value: farmPlace(farm) },
  { icon: '📋', label: 'نوع العقد', value: tr(FLOW_TYPE_LABELS, farm.flow_type) },
  { icon: '🪨', label: 'نوع التربة', value: tr(SOIL_TYPE_LABELS, farm.soil_type) },
  { icon: '💧', label: 'مصدر المياه', value: tr(WATER_SOURCE_LABELS, farm.water_source) },
  { icon: '⚡', label: 'الكهرباء', value: availability(farm.has_electricity) },
  { icon: '🛤️', label: 'الطرق', value: availability(farm.has_roads) },
]

/** Only what was recorded; a count of 0 is a record too, a length of 0 is none. */
export function infrastructureRows(infrastructure: FarmInfrastructure): ReportRow[] {
  const { fence_type, fence_length, gates_count } = infrastructure
  const { irrigation_system, water_tanks_count, has_electricity } = infrastructure
  // Each `&&` leaves either a row or the falsy value that stopped it, which is why the type lists
  // those values. The counts and the electricity are compared with null, so 0 gates and a recorded
  // `false` keep their rows.
  const rows: (ReportRow | false | null | undefined | '' | 0)[] = [
    fence_type && { icon: '🔒', label: 'السياج', value: tr(FENCE_TYPE_LABELS, fence_type) },
    amountOf(fence_length) !== 0 && { icon: '📏', label: 'طول السياج', value: `${fence_length} م` },
    gates_count != null && { icon: '🚪', label: 'عدد البوابات', value: gates_count },
    irrigation_system && {
      icon: '💧',
      label: 'نظام الري',
      value: tr(IRRIGATION_TYPE_LABELS, irrigation_system),
    },
    water_tanks_count != null && {
      icon: '🪣',
      label: 'الخزانات',
      value: `${water_tanks_count} خزان`,
    },
    has_electricity != null && {
      icon: '⚡',
      label: 'الكهرباء',
      value: availability(has_electricity),
    },
  ]
  // The test looks at the row object and not at its value, so a row whose value is 0 stays.
  // Written as `!!row`, it also lets TypeScript narrow the result to `ReportRow[]`, which
  // `filter(Boolean)` would not.
  return rows.filter((row) => !!row)
}
