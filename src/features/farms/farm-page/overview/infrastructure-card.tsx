/*
 * Shows a farm's fence, irrigation and water tanks in a detail card, with codes turned into
 * labels.
 */
import {
  type FarmInfrastructure,
  FENCE_TYPE_LABELS,
  IRRIGATION_TYPE_LABELS,
} from '@/features/farm-records'
import { labelOf } from '@/lib/labels'
import { DetailCard } from '@/ui/detail-row'

export function InfrastructureCard({ infrastructure }: { infrastructure: FarmInfrastructure }) {
  const { fence_type, irrigation_system, water_tanks_count } = infrastructure
  // An empty fence or irrigation code skips the label lookup and is passed on as it is. The tank
  // count is compared with null, so a recorded 0 still gives a text with 0, while null or
  // undefined gives false.
  return (
    <DetailCard
      title="البنية التحتية"
      rows={[
        {
          icon: 'shield',
          label: 'السياج',
          value: fence_type && labelOf(FENCE_TYPE_LABELS, fence_type),
        },
        {
          icon: 'droplet',
          label: 'الري',
          value: irrigation_system && labelOf(IRRIGATION_TYPE_LABELS, irrigation_system),
        },
        {
          icon: 'database',
          label: 'الخزانات',
          value: water_tanks_count != null && `${water_tanks_count} خزان`,
        },
      ]}
    />
  )
}
