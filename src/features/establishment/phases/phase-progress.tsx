/*
 * Sums up a farm's phases in a heading, a bar, a count of finished phases and a line for each
 * phase. All figures rest on `percentOf`, so they follow the stored percentage and not the status.
 * It only reads: the phases come from the shared query, and nothing here changes them.
 */
import { HUES } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { ProgressBar } from '@/ui/figures/progress-bar'
import { Text } from '@/ui/text'
import { type FarmPhase, meanPercent, percentOf } from './phases'
import { progressColor } from '../progress-card'
import { useFarmPhases } from './use-farm-phases'

/**
 * Judged by the percentage alone; a phase marked completed but stored at 80 is not done here.
 */
const isDone = (phase: FarmPhase) => percentOf(phase) >= 100

/** A farm's progress in its phases; only a dash until they are loaded. */
export function PhaseProgress({ farmId }: { farmId: string }) {
  const { data: phases } = useFarmPhases(farmId)
  if (!phases) return <Heading figure="—" color="mutedForeground" />

  // Percentages of 20 and 35 average 27.5 and show as 28%. A farm without phases gets 0%, and the
  // count below is left out.
  const average = meanPercent(phases.map(percentOf))
  const color = progressColor(average)
  return (
    <Column gap={5}>
      <Heading figure={`${average}%`} color={color} />
      <ProgressBar value={average} max={100} color={color} />
      {phases.length > 0 ? (
        <Text size={12} color="mutedForeground">
          {`${phases.filter(isDone).length} من ${phases.length} مرحلة مكتملة`}
        </Text>
      ) : null}
      {phases.map((phase, index) => (
        <PhaseLine key={index} phase={phase} number={index + 1} />
      ))}
    </Column>
  )
}

const Heading = ({ figure, color }: { figure: string; color: string }) => (
  <Row>
    <Text weight="semibold" style={{ flex: 1 }}>
      مراحل التأسيس
    </Text>
    <Text weight="bold" color={color}>
      {figure}
    </Text>
  </Row>
)

function PhaseLine({ phase, number }: { phase: FarmPhase; number: number }) {
  // Being done is tested first, so a phase at 100 gets the check mark even if its status is still
  // 'in_progress'.
  const [icon, color]: [IconName, string] = isDone(phase)
    ? ['check-circle', HUES.green]
    : phase.status === 'in_progress'
      ? ['clock', HUES.amber]
      : ['circle', 'mutedForeground']
  return (
    <Row gap={6}>
      <Icon name={icon} size={13} color={color} />
      <Text size={12} style={{ flex: 1 }}>{`${number}. ${phase.title ?? ''}`}</Text>
      <Text size={12} weight="semibold" color={isDone(phase) ? HUES.green : 'primary'}>
        {`${percentOf(phase)}%`}
      </Text>
    </Row>
  )
}
