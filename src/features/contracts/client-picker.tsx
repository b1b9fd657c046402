/*
 * Lets the user choose the customer to whom a contract is assigned. useClientChoices adds the
 * texts of the sheet to the customer choices and is exported for use elsewhere. The picker is open
 * exactly while it has a contract, and choosing an option writes the assignment and confirms it.
 */
import { type Choices, useCustomerChoices } from '@/lib/choices'
import type { Option } from '@/lib/labels'
import { InView } from '@/lib/records'
import { platformAlert, reportFailure } from '@/ui/sheets/dialogs'
import { OptionSheet } from '@/ui/fields/option-sheet'
import type { Contract } from './contract'
import { useContractWrites } from './use-contracts'

/**
 * Loading is tested first, since an empty list means nothing until the read has finished. With
 * options present there is no text.
 */
function whyEmpty({ loading, options }: Choices) {
  if (loading) return 'جاري التحميل...'
  return options.length > 0
    ? undefined
    : 'لا يوجد عملاء / مستثمرون\nأضف عملاء من قسم العملاء / المستثمرون أولاً'
}

/** The customers among whom a contract's client is chosen. */
export function useClientChoices() {
  const customers = useCustomerChoices()
  return {
    ...customers,
    title: 'اختر العميل / المستثمر',
    searchPlaceholder: 'بحث بالاسم...',
    emptyText: whyEmpty(customers),
  }
}

/**
 * The contract is both the target and the open state: undefined means closed, so no separate flag
 * can disagree with it.
 */
type ClientPickerProps = { contract: Contract | undefined; onClose: () => void }

/** Chooses a contract's client. The customers are read only while it is open. */
export const ClientPicker = (props: ClientPickerProps) => (
  <InView value={!!props.contract}>
    <Clients {...props} />
  </InView>
)

function Clients({ contract, onClose }: ClientPickerProps) {
  const clients = useClientChoices()
  const { assignContractClient } = useContractWrites()
  // The confirmation appears only if the write came through reportFailure with a truthy result.
  // The label is passed along with the id, so the write gets the customer's name too.
  const assign = async ({ value, label }: Option) => {
    if (contract && (await reportFailure(assignContractClient(contract, value, label)))) {
      platformAlert('تم', `تم إسناد العقد إلى ${label}`)
    }
  }
  return (
    <OptionSheet
      {...clients}
      visible={!!contract}
      value={contract?.client_id ?? ''}
      onChoose={assign}
      onClose={onClose}
    />
  )
}
