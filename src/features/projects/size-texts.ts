import { type FarmProject, NURSERY_TYPE_SET, PROJECT_UNIT_LABELS } from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import { labelOf } from '@/lib/labels'
import { formatQuantity } from '@/ui/format'

/** A project's unit may count trees, animals or houses. Its area is in dunums then. */
export const areaUnit = (unit: string | null) =>
  labelOf(PROJECT_UNIT_LABELS, unit === 'sqm' ? 'sqm' : 'dunum')

export const areaText = (area: unknown, { unit }: FarmProject) =>
  amountOf(area) > 0 && formatQuantity(area, areaUnit(unit))

/** The unit of a project's quantity. A unit of land belongs to its area, and is left out here. */
export function quantityUnit({ project_type, unit }: FarmProject) {
  if (NURSERY_TYPE_SET.has(project_type)) return 'شتلة'
  return unit && unit !== 'dunum' && unit !== 'sqm' ? labelOf(PROJECT_UNIT_LABELS, unit) : ''
}
