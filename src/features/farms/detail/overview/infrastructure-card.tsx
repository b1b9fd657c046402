/*
 * Shows the fence, irrigation and water tanks of a farm, each in a row of its own and only where
 * something is recorded. The card and its title are drawn even if no row is left.
 */
import type { FarmInfrastructure } from '../../records/farm'
import { FENCE_TYPE_LABELS, IRRIGATION_TYPE_LABELS, tr } from '../../vocabulary/farm-labels'
import { DetailRow } from '../detail-row'
import { TitledCard } from '../titled-card'

export function InfrastructureCard({ infrastructure }: { infrastructure: FarmInfrastructure }) {
  // The tank count is compared with null, not tested for truth, so a recorded 0 still shows as '0
  // خزان'.
  const { fence_type, irrigation_system, water_tanks_count } = infrastructure
  return (
    <TitledCard title="البنية التحتية">
      {fence_type ? (
        <DetailRow icon="shield" label="السياج" value={tr(FENCE_TYPE_LABELS, fence_type)} />
      ) : null}
      {irrigation_system ? (
        <DetailRow
          icon="droplet"
          label="الري"
          value={tr(IRRIGATION_TYPE_LABELS, irrigation_system)}
        />
      ) : null}
      {water_tanks_count != null ? (
        <DetailRow icon="database" label="الخزانات" value={`${water_tanks_count} خزان`} />
      ) : null}
    </TitledCard>
  )
}
