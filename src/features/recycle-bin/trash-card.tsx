/*
 * Draws one archived record as a card with its type, remaining days, name and day of deletion. It
 * keeps no state and starts no request: the buttons call the functions passed in `actions`, and
 * one `disabled` flag blocks both.
 */
import { dayOf } from '@/lib/dates'
import { leftToRight } from '@/lib/text/left-to-right'
import { ActionButton } from '@/ui/action-button'
import { Badge } from '@/ui/badge'
import { HUES } from '@/ui/colors'
import type { IconName } from '@/ui/icon'
import { IconTile } from '@/ui/icon-tile'
import { Column, Row } from '@/ui/layout'
import { RecordCard } from '@/ui/record-card'
import { Text } from '@/ui/text'
import type { TrashItem } from './trash'

/**
 * Keyed by the table name in `item.type`. A table without an entry still gets a card, with the
 * `file` icon.
 */
const ICONS: Record<string, IconName> = {
  farms: 'home',
  farm_projects: 'git-branch',
  permanent_employees: 'user',
  customers: 'users',
  contracts: 'file-text',
  offers: 'tag',
  company_projects: 'briefcase',
  general_tasks: 'check-square',
  assets: 'package',
  agricultural_services: 'tool',
  care_programs: 'heart',
  branches: 'map-pin',
}

type TrashCardProps = {
  item: TrashItem
  /** Without them, the card has no buttons. */
  actions?: { onRestore: () => void; onPurge: () => void; disabled: boolean }
}

export function TrashCard({ item, actions }: TrashCardProps) {
  const { daysLeft } = item
  // The narrower limit is tested first, because 2 would also pass the test for 5. So 0 to 2 days
  // look destructive, 3 to 5 are amber, and 6 or more are muted.
  const urgency = daysLeft <= 2 ? 'destructive' : daysLeft <= 5 ? HUES.amber : 'mutedForeground'
  // Zero days read as ending today rather than as a number. A missing `typeLabel` leaves the raw
  // table name on the badge.
  return (
    <RecordCard
      label={item.name}
      badges={<Badge size="sm" label={item.typeLabel ?? item.type} />}
      aside={
        <Text weight="semibold" size={12} color={urgency}>
          {daysLeft === 0 ? 'ينتهي اليوم' : `${daysLeft} أيام`}
        </Text>
      }
      footer={
        actions && (
          <Row>
            <ActionButton
              icon="rotate-ccw"
              label="استعادة"
              disabled={actions.disabled}
              onPress={actions.onRestore}
            />
            <ActionButton
              icon="trash-2"
              color="destructive"
              label="حذف نهائي"
              disabled={actions.disabled}
              onPress={actions.onPurge}
            />
          </Row>
        )
      }
    >
      <Row gap={12}>
        <IconTile icon={ICONS[item.type] ?? 'file'} />
        <Column grow gap={0}>
          <Text weight="bold" size={16} numberOfLines={2}>
            {item.name}
          </Text>
          <Text size={12} color="mutedForeground">
            {`حُذف: ${leftToRight(dayOf(new Date(item.archivedAt)))}`}
          </Text>
        </Column>
      </Row>
    </RecordCard>
  )
}
