/*
 * Opens a refused farm creation again in the flow that matches its flow_type, handing over the
 * farm from the stored write as the entered one.
 */
import type { RefusedWrite } from '@/lib/offline/refused-writes'
import { discard } from '@/lib/offline/store'
import { useFarmWrites } from '../records/use-farm-writes'
import type { FarmCreation } from '../records/waiting-farms'
import { farmTypeOf } from '../vocabulary/farm-type'
import { announceFarm } from './announce-farm'
import { EstablishFarmWizard } from './establish-farm-wizard'
import { ManageFarmFlow } from './manage-farm-flow'

type RefusedFarmFlowProps = { refused: RefusedWrite; onClose: () => void }

/** The refused write stays listed until the farm has been saved anew. */
export function RefusedFarmFlow({ refused, onClose }: RefusedFarmFlowProps) {
  // The cast checks nothing. It relies on the caller passing a write that isFarmCreation has
  // accepted, as RefusedFarm does when it registers.
  const { farm } = refused.body as FarmCreation
  const type = farmTypeOf(farm.flow_type)
  const { createFarm } = useFarmWrites()
  // 'establish' leads to the wizard for new farms; any other type falls through to the management
  // flow.
  const Flow = type === 'establish' ? EstablishFarmWizard : ManageFarmFlow
  return (
    <Flow
      visible
      entered={farm}
      onClose={onClose}
      onCreateFarm={createFarm}
      onSuccess={(notice) => {
        // Not awaited, so the announcement does not wait for the removal.
        void discard(refused.id)
        announceFarm(type, notice)
      }}
    />
  )
}
