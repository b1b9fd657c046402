/*
 * Leads from the choice of a farm's type to the matching form, and reopens a form whose farm was
 * refused. The parent controls the sheet, while `flow` here controls the forms, so closing one
 * leaves the other alone.
 */
import { useState } from 'react'
import { farmKind, type FarmType } from '@/features/farm-records'
import { ReopenRefused } from '@/ui/forms/reopen-refused'
import { AddFarmBottomSheet } from './add-farm-bottom-sheet'
import { EstablishFarmWizard } from './establish-farm-wizard'
import { ManageFarmFlow } from './manage-farm-flow'

type AddFarmProps = {
  visible: boolean
  onClose: () => void
  onSaved?: (type: FarmType) => void
}

/** Adds a farm: first its type is chosen, then its form opens. */
export function AddFarm({ onSaved, ...sheet }: AddFarmProps) {
  // Null while no form is open. One value for both forms means that they can't be visible
  // together.
  const [flow, setFlow] = useState<FarmType | null>(null)
  const formOf = (type: FarmType) => ({
    visible: flow === type,
    onClose: () => setFlow(null),
    onSaved: () => onSaved?.(type),
  })
  return (
    <>
      <AddFarmBottomSheet
        {...sheet}
        onEstablish={() => setFlow('establish')}
        onManage={() => setFlow('manage')}
      />
      <EstablishFarmWizard {...formOf('establish')} />
      <ManageFarmFlow {...formOf('manage')} />
    </>
  )
}

/**
 * `flow_type` was sent with the farm, so it tells which form can take the values back.
 */
export const RefusedFarm = () => (
  <ReopenRefused kind={farmKind}>
    {(form) =>
      form.prefill.flow_type === 'establish' ? (
        <EstablishFarmWizard {...form} />
      ) : (
        <ManageFarmFlow {...form} />
      )
    }
  </ReopenRefused>
)
