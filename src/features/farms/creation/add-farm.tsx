import { useState } from 'react'
import { platformAlert } from '@/ui/dialogs'
import { useFarmWrites } from '../records/use-farm-writes'
import { AddFarmBottomSheet } from './add-farm-bottom-sheet'
import { EstablishFarmWizard } from './establish-farm-wizard'
import { ManageFarmFlow } from './manage-farm-flow'

type AddFarmProps = { visible: boolean; onClose: () => void }

/** Adding a farm from beginning to end: which way, the flow itself, and the good news. */
export function AddFarm({ visible, onClose }: AddFarmProps) {
  const [flow, setFlow] = useState<'establish' | 'manage' | null>(null)
  const { createFarm } = useFarmWrites()
  const closeFlow = () => setFlow(null)
  const announce = (text: string) => (notice?: string) =>
    platformAlert('تم', notice ? `${text}\n\n${notice}` : text)

  return (
    <>
      <AddFarmBottomSheet
        visible={visible}
        onClose={onClose}
        onEstablish={() => setFlow('establish')}
        onManage={() => setFlow('manage')}
      />
      <EstablishFarmWizard
        visible={flow === 'establish'}
        onClose={closeFlow}
        onSuccess={announce('تم تأسيس المزرعة بنجاح!')}
        onCreateFarm={createFarm}
      />
      <ManageFarmFlow
        visible={flow === 'manage'}
        onClose={closeFlow}
        onSuccess={announce('تم تسجيل المزرعة بنجاح!')}
        onCreateFarm={createFarm}
      />
    </>
  )
}
