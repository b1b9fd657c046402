import { type FarmProject, NURSERY_TYPE_SET, PROJECT_UNIT_LABELS } from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import { labelOf } from '@/lib/labels'
import { formatQuantity } from '@/ui/format'

/** The project's unit may count trees, animals or houses; their land is in dunums all the same. */
export const areaUnit = (unit: string | null) =>
  labelOf(PROJECT_UNIT_LABELS, unit === 'sqm' ? 'sqm' : 'dunum')

export const areaText = (area: unknown, { unit }: FarmProject) =>
  amountOf(area) > 0 && formatQuantity(area, areaUnit(unit))

/** The unit of a project's quantity; one of land belongs to its area alone. */
export function quantityUnit({ project_type, unit }: FarmProject) {
  if (NURSERY_TYPE_SET.has(project_type)) return 'شتلة'
  return unit && unit !== 'dunum' && unit !== 'sqm' ? labelOf(PROJECT_UNIT_LABELS, unit) : ''
}
