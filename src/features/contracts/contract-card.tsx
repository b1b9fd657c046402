/*
 * Draws one contract as a card in a list: its status, main facts, a menu button and the buttons
 * for its next status. What the user may do comes from useContractRights, while the presses and
 * the status change are supplied by the parent. Facts whose value is missing are passed with a
 * falsy text instead of a placeholder.
 */
import { StyleSheet } from 'react-native'
import { amountOf } from '@/lib/amount'
import { labelOf } from '@/lib/labels'
import { isOnServer, type Waiting } from '@/lib/records'
import { Colors, HUES } from '@/ui/colors'
import { formatDate } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { IconButton } from '@/ui/icon-button'
import { Row } from '@/ui/layout'
import { CardTitle, Facts, RecordCard } from '@/ui/record-card'
import { StatusBadge } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import {
  currencyThenAmount,
  type Contract,
  CONTRACT_STATUSES,
  CONTRACT_TYPE_LABELS,
  timeLeft,
} from './contract'
import { StatusActions, type StatusChange } from './status-actions'
import { useContractRights } from './use-contract-rights'

type ContractCardProps = {
  contract: Waiting<Contract>
  /** True for a moment, if a link led to this contract. */
  highlighted: boolean
  /**
   * Spread into StatusActions as it is, so the parent holds the handling of a status change.
   */
  statusChange: StatusChange
  onPress: () => void
  onMenu: () => void
}

export function ContractCard(props: ContractCardProps) {
  // The pressing of the card and of its menu button are separate callbacks: onPress is for the
  // card as a whole, onMenu for the button in its corner.
  const { contract, highlighted, statusChange, onPress, onMenu } = props
  // With both dates the period joins them with an arrow; with one, the filter leaves a single date
  // and no arrow. The period is shown only if there is a start date, so an end date alone doesn't
  // appear in it.
  const { title, status, value, start_date, end_date, signed_at, waiting } = contract
  // The two rights are tested separately: canMutate decides on the menu button, and the
  // transitions open from the current status decide on the footer. A status with no transitions
  // gets no footer, even where the menu is shown.
  const { canMutate, transitionsFrom } = useContractRights()
  // May be empty, and then there is no text about the time. With 3 days left the card shows the
  // number; 0 or less shows that the contract has ended. The warning colour depends on isShort,
  // not on the number of days.
  const left = timeLeft(contract)
  // Without the right-to-left mark the dates change places, and the arrow points at the first.
  const period = `\u200f${[start_date, end_date].filter(Boolean).map(formatDate).join(' ← ')}`
  return (
    <RecordCard
      label={title}
      style={highlighted && styles.highlighted}
      waiting={waiting}
      badges={<StatusBadge of={CONTRACT_STATUSES} status={status} />}
      actions={
        canMutate ? (
          <IconButton icon="more-vertical" label={`خيارات ${title}`} onPress={onMenu} />
        ) : null
      }
      footer={
        transitionsFrom(status).length > 0 ? (
          <StatusActions contract={contract} {...statusChange} />
        ) : null
      }
      onPress={onPress}
    >
      <CardTitle title={title} note={contract.contract_number} />
      <Facts
        facts={[
          { icon: 'tag', text: labelOf(CONTRACT_TYPE_LABELS, contract.type) },
          { icon: 'user', text: contract.client_name },
          {
            icon: 'dollar-sign',
            text: amountOf(value) !== 0 && currencyThenAmount(contract, value),
          },
          { icon: 'calendar', text: start_date && period },
          {
            icon: 'clock',
            text: left && (left.days > 0 ? `${left.days} يوم متبقي` : 'منتهي'),
            color: left?.isShort ? 'destructive' : undefined,
          },
          {
            icon: 'check-circle',
            text: signed_at && `وُقِّع ${formatDate(signed_at)}`,
            color: HUES.green,
          },
        ]}
      />
      {isOnServer(contract) ? (
        <Row gap={4}>
          <Text size={12} color="mutedForeground">
            اضغط لعرض التفاصيل والملفات
          </Text>
          <Icon name="chevron-left" size={14} color="mutedForeground" />
        </Row>
      ) : null}
    </RecordCard>
  )
}

/**
 * The border and background are applied only while highlighted is true; otherwise the style passed
 * to the card is false, which React Native ignores.
 */
const styles = StyleSheet.create({
  highlighted: {
    borderWidth: 2,
    borderColor: Colors.light.primary,
    backgroundColor: HUES.paleGreen,
  },
})
