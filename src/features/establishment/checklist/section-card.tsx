/*
 * Draws one checklist section as a card that shows either an open editor, the details of the
 * entered item, or a button for entering one. Which of these appears follows from `editor`, `item`
 * and `onToggle`, so the card keeps no state and the parent decides when the editor is open. The
 * heading and the button of an empty section share `onToggle`. Without it the heading can't be
 * pressed, and a closed section with no item shows its heading alone.
 */
import type { ReactNode } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { amountOf } from '@/lib/amount'
import type { Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { DetailRow, DetailRows } from '@/ui/detail-row'
import { formatPrice } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { WaitingBadge } from '@/ui/record-card'
import type { StatusTable } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { infraDetails, type InfrastructureItem } from './infra-items'
import type { InfraSection } from './infra-sections'
import { shownStatus } from '../statuses'

type SectionCardProps = {
  section: InfraSection
  /**
   * Undefined while nothing has been entered for the section; the badge is then looked up without
   * a status.
   */
  item: Waiting<InfrastructureItem> | undefined
  statuses: StatusTable
  symbol: string
  /** Opens or closes the editor; only for those who may edit. */
  onToggle?: () => void
  onDelete?: () => void
  /** Shown in place of the details. */
  editor: ReactNode
}

export function SectionCard({
  section,
  item,
  statuses,
  symbol,
  onToggle,
  onDelete,
  editor,
}: SectionCardProps) {
  // Built once because it goes into a `Pressable` or a plain `Row`, so both kinds of heading stay
  // alike.
  const head = (
    <>
      <Icon name={section.icon} size={18} color="primary" />
      <Text weight="bold" size={15} style={styles.grow}>
        {section.label}
      </Text>
      <Badge size="sm" {...shownStatus(statuses, item?.status)} style={styles.badge} />
    </>
  )
  // The delete button stands beside the pressable heading, not inside it, so that pressing it
  // doesn't also toggle the editor. It gives way while the editor is open. The cost row gets
  // `false` instead of a text unless the amount is above 0, so a cost of 0 is not formatted as a
  // price.
  return (
    <Card role="group" aria-label={section.label} style={styles.card}>
      <Row gap={12}>
        {onToggle ? (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={`تعديل ${section.label}`}
            aria-expanded={!!editor}
            onPress={onToggle}
            style={[styles.head, styles.grow]}
          >
            {head}
            <Icon name={editor ? 'chevron-up' : 'edit-2'} size={18} color="mutedForeground" />
          </Pressable>
        ) : (
          <Row style={[styles.head, styles.grow]}>{head}</Row>
        )}
        {onDelete && !editor ? (
          <IconButton
            icon="trash-2"
            size={18}
            color="destructive"
            label={`حذف ${section.label}`}
            onPress={onDelete}
          />
        ) : null}
      </Row>
      {item?.waiting ? <WaitingBadge /> : null}
      {editor ? (
        <Column gap={14} style={styles.editor}>
          {editor}
        </Column>
      ) : null}
      {!editor && item ? (
        <>
          <DetailRows rows={infraDetails(section, item.notes)} />
          <DetailRow
            label="التكلفة"
            value={amountOf(item.cost) > 0 && formatPrice(item.cost, `${symbol} `)}
          />
        </>
      ) : null}
      {!editor && !item && onToggle ? (
        <Button
          variant="ghost"
          size="sm"
          label="لم يتم الإدخال بعد — اضغط للإضافة"
          icon={<Icon name="plus" size={16} color="primary" />}
          onPress={onToggle}
        />
      ) : null}
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { paddingVertical: 8 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44 },
  grow: { flex: 1 },
  badge: { alignSelf: 'center' },
  editor: { paddingVertical: 8 },
})
