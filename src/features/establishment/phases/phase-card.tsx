/*
 * Frames a phase for both the tracker's and the panel's cards, which pass in their own head and
 * children. The top row holds the head and, for a manager, the edit and delete buttons; the cost,
 * the children and the badge of a waiting phase follow below. It keeps no state: presses go
 * straight to the callbacks in the props.
 */
import type { ReactNode } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import { Card } from '@/ui/card'
import { Icon } from '@/ui/icon'
import { Row } from '@/ui/layout'
import { EditAndDelete, WaitingBadge } from '@/ui/record-card'
import { Text } from '@/ui/text'
import type { PhaseCardProps } from './phase-board'

type FrameProps = PhaseCardProps & {
  head: ReactNode
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/** What every card of a phase has: its head with the manager's buttons, and its cost. */
export function PhaseCard({
  phase,
  permission,
  cost,
  head,
  style,
  children,
  ...actions
}: FrameProps) {
  // A phase may lack a title, but the card's label and the buttons need a string.
  const title = phase.title ?? ''
  // Permissions such as 'in_progress_only' and 'none' get neither the buttons nor the eye that
  // marks the cost as visible to the investor.
  const canManage = permission === 'all'
  return (
    <Card role="group" aria-label={title} style={[{ gap: 8, paddingTop: 8 }, style]}>
      <Row gap={12} style={{ minHeight: 44 }}>
        {head}
        {canManage ? (
          <EditAndDelete name={title} onEdit={actions.onEdit} onDelete={actions.onDelete} />
        ) : null}
      </Row>
      {cost === null ? null : (
        <Row>
          <Text color="mutedForeground" style={{ flex: 1 }}>
            تكلفة المرحلة
          </Text>
          {canManage && phase.show_cost_to_investor ? (
            <Row accessible aria-label="التكلفة ظاهرة للمستثمر">
              <Icon name="eye" size={15} color="success" />
            </Row>
          ) : null}
          <Text weight="bold" color="primary">
            {cost}
          </Text>
        </Row>
      )}
      {children}
      {/* Shown last, otherwise it would move the buttons while somebody presses one twice. */}
      {phase.waiting ? <WaitingBadge /> : null}
    </Card>
  )
}
