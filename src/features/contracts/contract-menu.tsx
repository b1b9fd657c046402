/*
 * Offers two actions on one contract in a bottom sheet that is visible exactly while the caller
 * passes a `contract`.
 */
import { ActionButton } from '@/ui/action-button'
import { BottomSheet } from '@/ui/sheets/bottom-sheet'
import type { Contract } from './contract'

type ContractMenuProps = {
  contract: Contract | undefined
  onAssignClient: (id: string) => void
  onArchive: (id: string) => void
  onClose: () => void
}

export function ContractMenu({ contract, onAssignClient, onArchive, onClose }: ContractMenuProps) {
  // Closes before acting, because the caller may keep all its sheets in one state: closing last
  // would undo an action that opens the next sheet.
  const choose = (action: (id: string) => void) => () => {
    onClose()
    if (contract) action(contract.id)
  }
  return (
    <BottomSheet visible={!!contract} title={contract?.title} onClose={onClose}>
      <ActionButton
        icon="user-plus"
        label={contract?.client_id ? 'تغيير العميل / المستثمر' : 'إسناد لعميل / مستثمر'}
        onPress={choose(onAssignClient)}
      />
      <ActionButton
        icon="archive"
        color="destructive"
        label="أرشفة العقد"
        onPress={choose(onArchive)}
      />
    </BottomSheet>
  )
}
