import { useState } from 'react'
import { farmKind, type FarmType } from '@/features/farm-records'
import { RefusedEntry } from '@/ui/forms/refused-entry'
import { AddFarmBottomSheet } from './add-farm-bottom-sheet'
import { EstablishFarmWizard } from './establish-farm-wizard'
import { ManageFarmFlow } from './manage-farm-flow'

/** Adding a farm: first which way, then the flow itself. */
export function AddFarm(sheet: { visible: boolean; onClose: () => void }) {
  const [flow, setFlow] = useState<FarmType | null>(null)
  return (
    <>
      <AddFarmBottomSheet
        {...sheet}
        onEstablish={() => setFlow('establish')}
        onManage={() => setFlow('manage')}
      />
      <EstablishFarmWizard visible={flow === 'establish'} onClose={() => setFlow(null)} />
      <ManageFarmFlow visible={flow === 'manage'} onClose={() => setFlow(null)} />
    </>
  )
}

export const RefusedFarm = () => (
  <RefusedEntry kind={farmKind}>
    {(form) =>
      form.entered.flow_type === 'establish' ? (
        <EstablishFarmWizard {...form} />
      ) : (
        <ManageFarmFlow {...form} />
      )
    }
  </RefusedEntry>
)
