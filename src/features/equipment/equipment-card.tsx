/*
 * Draws one piece of equipment as a card that opens on a press. The caller supplies the status
 * table, the line under the name and the facts, so the card itself fixes only the layout, the
 * maintenance badge and when the hint appears.
 */
import { isOnServer, type Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { formatDate } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { type Fact, Facts, RecordCard } from '@/ui/record-card'
import { StatusBadge, type StatusTable } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { type FarmEquipment, isMaintenanceDue } from './farm-equipment'

type EquipmentCardProps = {
  item: Waiting<FarmEquipment>
  statuses: StatusTable
  /** The line under the name. */
  about: string | undefined
  facts: readonly Fact[]
  /**
   * Shown only once the item is on the server; a waiting item leaves it out even when the caller
   * passes one.
   */
  hint?: string
  onPress: () => void
}

export function EquipmentCard({ item, statuses, about, facts, hint, onPress }: EquipmentCardProps) {
  return (
    <RecordCard waiting={item.waiting} onPress={onPress}>
      <Row gap={10}>
        <Icon name="settings" color="primary" />
        <Column grow gap={0}>
          <Text weight="bold" size={15} numberOfLines={1}>
            {item.name}
          </Text>
          <Facts facts={[{ text: about }]} />
        </Column>
        <Column gap={4} style={{ alignItems: 'flex-end' }}>
          <StatusBadge of={statuses} status={item.status} />
          {isMaintenanceDue(item) ? (
            <Badge size="sm" variant="warning" label="صيانة مستحقة" />
          ) : null}
        </Column>
      </Row>
      <Facts facts={facts} />
      {isOnServer(item) ? <Facts size={11} facts={[{ text: hint }]} /> : null}
    </RecordCard>
  )
}

/**
 * Without a date the text stays empty, so the label is not left standing alone in front of
 * nothing.
 */
export const lastMaintenanceOf = ({ last_maintenance: last }: FarmEquipment): Fact => ({
  icon: 'clock',
  text: last && `آخر صيانة: ${formatDate(last)}`,
})
