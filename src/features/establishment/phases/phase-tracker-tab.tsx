/*
 * Shows the phases as numbered cards on which status and percentage can be changed in place.
 * PhaseBoard receives the query and calls back for each card; TrackerCard turns presses into
 * `onStatus` and `onStep` and leaves the writing to whoever supplied them. PhaseCard draws the
 * frame around it.
 */
import { Pressable, StyleSheet } from 'react-native'
import { Badge, type BadgeVariant } from '@/ui/badge'
import { HUES } from '@/ui/colors'
import { Icon } from '@/ui/icon'
import { IconButton } from '@/ui/icon-button'
import { Row } from '@/ui/layout'
import { ProgressBar } from '@/ui/figures/progress-bar'
import { Text } from '@/ui/text'
import { percentOf } from './phases'
import { progressColor } from '../progress-card'
import { PHASE_STATUS_LABELS, shownStatus } from '../statuses'
import { useFarmPhases } from './use-farm-phases'
import { TRACKER } from './board-kinds'
import { type BoardProps, PhaseBoard, type PhaseCardProps } from './phase-board'
import { PhaseCard } from './phase-card'

/** The phases as a tab of a farm's page: a numbered list in which a tap changes a phase's status. */
export function PhaseTrackerTab(props: BoardProps) {
  const phasesQuery = useFarmPhases(props.farmId)
  return (
    <PhaseBoard
      {...props}
      kind={TRACKER}
      phasesQuery={phasesQuery}
      card={(card, index) => <TrackerCard {...card} number={index + 1} />}
    />
  )
}

/**
 * Any status not listed here gets the 'muted' badge.
 */
const BADGES: Record<string, BadgeVariant> = { completed: 'success', in_progress: 'accent' }

function TrackerCard({ number, ...card }: PhaseCardProps & { number: number }) {
  const { phase, permission, isBusy, onStatus, onStep } = card
  const { status } = phase
  const { label, color, icon } = shownStatus(PHASE_STATUS_LABELS, status)
  const percent = percentOf(phase)
  // Stepping is open to everyone but 'none', whereas changing the status by a tap needs 'all'.
  const canStep = permission !== 'none'
  // Hides a bar that would say nothing. A pending phase at 0 shows it only to those who can step,
  // since they need the buttons to begin; a completed one at 0 shows it to nobody.
  const showsPercent =
    status === 'in_progress' || percent > 0 || (canStep && status !== 'completed')

  // A tap moves a phase from 'in_progress' to 'completed' at 100, and from anything else to
  // 'in_progress'. A completed phase is reopened at 50, as it cannot stay at 100; for the others
  // no percentage is given. No tap leads back to 'pending'.
  const moveOn = () => {
    if (status === 'in_progress') onStatus('completed', 100)
    else onStatus('in_progress', status === 'completed' ? 50 : undefined)
  }

  const name = (
    <>
      <Icon name={icon!} size={20} color={color} />
      <Text weight="bold" size={15} style={styles.grow}>{`${number}. ${phase.title ?? ''}`}</Text>
      <Badge size="sm" label={label} variant={BADGES[status] ?? 'muted'} style={styles.badge} />
    </>
  )
  // Only with 'all' is the head a button; otherwise the same content sits in a plain row.
  const head =
    permission === 'all' ? (
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`تغيير الحالة: ${label}`}
        disabled={isBusy}
        onPress={moveOn}
        style={[styles.head, styles.grow]}
      >
        {name}
      </Pressable>
    ) : (
      <Row style={styles.grow}>{name}</Row>
    )

  // Shared by both step buttons, so they are blocked together while a write to the phase runs.
  // They pass a difference of 10 or -10, not the resulting percentage.
  const step = { size: 28, color: 'primary', disabled: isBusy }
  return (
    <PhaseCard {...card} head={head} style={status === 'completed' && styles.completed}>
      {showsPercent ? (
        <ProgressBar value={percent} max={100} color={progressColor(percent)} />
      ) : null}
      {showsPercent && canStep ? (
        <Row gap={24} style={styles.steps}>
          <IconButton
            {...step}
            icon="plus-circle"
            label="زيادة النسبة"
            onPress={() => onStep(10)}
          />
          <Text weight="bold" size={16}>{`${percent}%`}</Text>
          <IconButton
            {...step}
            icon="minus-circle"
            label="إنقاص النسبة"
            onPress={() => onStep(-10)}
          />
        </Row>
      ) : null}
    </PhaseCard>
  )
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44 },
  grow: { flex: 1 },
  badge: { alignSelf: 'center' },
  completed: { borderColor: HUES.green },
  steps: { justifyContent: 'center' },
})
