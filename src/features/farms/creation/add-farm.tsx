import { useState } from 'react'
import { useFarmWrites } from '../records/use-farm-writes'
import type { FarmType } from '../vocabulary/farm-type'
import { AddFarmBottomSheet } from './add-farm-bottom-sheet'
import { announceFarm } from './announce-farm'
import { EstablishFarmWizard } from './establish-farm-wizard'
import { ManageFarmFlow } from './manage-farm-flow'

type AddFarmProps = { visible: boolean; onClose: () => void }

/** Adding a farm from beginning to end: which way, the flow itself, and the good news. */
export function AddFarm({ visible, onClose }: AddFarmProps) {
  const [flow, setFlow] = useState<FarmType | null>(null)
  const { createFarm } = useFarmWrites()
  const flowProps = (type: FarmType) => ({
    visible: flow === type,
    onClose: () => setFlow(null),
    onSuccess: (notice?: string) => announceFarm(type, notice),
    onCreateFarm: createFarm,
  })
  return (
    <>
      <AddFarmBottomSheet
        visible={visible}
        onClose={onClose}
        onEstablish={() => setFlow('establish')}
        onManage={() => setFlow('manage')}
      />
      <EstablishFarmWizard {...flowProps('establish')} />
      <ManageFarmFlow {...flowProps('manage')} />
    </>
  )
}
