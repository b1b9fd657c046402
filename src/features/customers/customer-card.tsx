/*
 * Draws one customer as a card in a list, with badges for status and service, the name and code,
 * and contact facts. It keeps no state: presses go to the callbacks from the parent, and
 * `canManage` decides whether edit and archive are offered.
 */
import { StyleSheet, View } from 'react-native'
import { leftToRight } from '@/lib/text/left-to-right'
import type { Waiting } from '@/lib/records'
import { Colors } from '@/ui/colors'
import { IconTile } from '@/ui/icon-tile'
import { Column, Row } from '@/ui/layout'
import { CardTitle, EditAndArchive, Facts, RecordCard } from '@/ui/record-card'
import { StatusBadge } from '@/ui/status-badge'
import {
  type Customer,
  CUSTOMER_STATUSES,
  SERVICE_STATUS_BADGES,
  SERVICE_TYPE_BADGES,
} from './customer'

type CustomerCardProps = {
  customer: Waiting<Customer>
  /**
   * Passed in by the parent as text, so the card does no lookup of its own.
   */
  branchName?: string
  canManage: boolean
  onPress: () => void
  onEdit: () => void
  onArchive: () => void
}

export function CustomerCard({
  customer,
  branchName,
  canManage,
  onPress,
  ...actions
}: CustomerCardProps) {
  const { full_name, phone, service_type, service_status } = customer
  const isInvestor = customer.type === 'investor'
  // A type without its own entry in the badges hides the service status as well, since that says
  // little without the service. Object.hasOwn also turns down inherited names such as
  // 'constructor', which the `in` operator would accept.
  const hasService = Object.hasOwn(SERVICE_TYPE_BADGES, service_type ?? '')
  // The dot marks a customer who has a login account. It has no text, so its label is what tells a
  // screen reader the same.
  return (
    <RecordCard
      waiting={customer.waiting}
      badges={
        <>
          <StatusBadge of={CUSTOMER_STATUSES} status={customer.status} />
          {hasService ? <StatusBadge of={SERVICE_TYPE_BADGES} status={service_type} /> : null}
          {hasService && Object.hasOwn(SERVICE_STATUS_BADGES, service_status ?? '') ? (
            <StatusBadge of={SERVICE_STATUS_BADGES} status={service_status} />
          ) : null}
        </>
      }
      actions={canManage && <EditAndArchive name={full_name} {...actions} />}
      onPress={onPress}
    >
      <Row gap={12}>
        <IconTile
          round
          icon={isInvestor ? 'trending-up' : 'user-check'}
          color={isInvestor ? 'primary' : 'mutedForeground'}
        />
        <Column grow>
          <CardTitle title={full_name} note={customer.customer_code} noteColor="primary" />
        </Column>
        {customer.user_id ? <View role="img" aria-label="له حساب دخول" style={styles.dot} /> : null}
      </Row>
      <Facts
        facts={[
          { icon: 'phone', text: phone && leftToRight(phone) },
          { icon: 'map-pin', text: customer.city },
          { icon: 'git-branch', text: branchName },
        ]}
      />
    </RecordCard>
  )
}

const styles = StyleSheet.create({
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: Colors.light.success },
})
