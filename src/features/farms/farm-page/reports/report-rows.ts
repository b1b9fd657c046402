/*
 * Turns a farm and its infrastructure into label and value rows for the report. Both functions
 * only build data, which ReportsTab hands to DetailRows. farmRows fills in a dash for a missing
 * owner, while infrastructureRows leaves an empty value where nothing was recorded.
 */
import {
  type Farm,
  type FarmInfrastructure,
  farmPlace,
  FENCE_TYPE_LABELS,
  FLOW_TYPE_LABELS,
  IRRIGATION_TYPE_LABELS,
  SOIL_TYPE_LABELS,
  WATER_SOURCE_LABELS,
} from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import { labelOf } from '@/lib/labels'
import type { Detail } from '@/ui/detail-row'

/**
 * Takes a plain boolean, so a value that may be null has to be tested before the call, as
 * infrastructureRows does.
 */
const availability = (available: boolean) => (available ? 'متاحة ✓' : 'غير متاحة')

export const farmRows = (farm: Farm): Detail[] => [
  { label: '🔢 رقم المزرعة', value: farm.farm_code },
  { label: '👨‍🌾 المالك', value: farm.owner_name || '—' },
  { label: '📍 الموقع', value: farmPlace(farm) },
  { label: '📋 نوع العقد', value: labelOf(FLOW_TYPE_LABELS, farm.flow_type) },
  { label: '🪨 نوع التربة', value: labelOf(SOIL_TYPE_LABELS, farm.soil_type) },
  { label: '💧 مصدر المياه', value: labelOf(WATER_SOURCE_LABELS, farm.water_source) },
  { label: '⚡ الكهرباء', value: availability(farm.has_electricity) },
  { label: '🛤️ الطرق', value: availability(farm.has_roads) },
]

/** Only what was recorded. A count of 0 is shown, a length of 0 isn't. */
export function infrastructureRows(infrastructure: FarmInfrastructure): Detail[] {
  const { fence_type, fence_length, gates_count } = infrastructure
  const { irrigation_system, water_tanks_count, has_electricity } = infrastructure
  // The tests differ on purpose of meaning: `!= null` keeps 0 tanks and a recorded lack of
  // electricity, which reads as not available, and drops only null and undefined. The fence length
  // is parsed by amountOf just for the test, and a length of 25 prints as recorded, with its unit.
  // The gate count is passed on unchanged, so 0 stays 0.
  return [
    { label: '🔒 السياج', value: fence_type && labelOf(FENCE_TYPE_LABELS, fence_type) },
    { label: '📏 طول السياج', value: amountOf(fence_length) !== 0 && `${fence_length} م` },
    { label: '🚪 عدد البوابات', value: gates_count },
    {
      label: '💧 نظام الري',
      value: irrigation_system && labelOf(IRRIGATION_TYPE_LABELS, irrigation_system),
    },
    { label: '🪣 الخزانات', value: water_tanks_count != null && `${water_tanks_count} خزان` },
    { label: '⚡ الكهرباء', value: has_electricity != null && availability(has_electricity) },
  ]
}
