/*
 * Shows how far a farm's establishment has come, as a percentage with a bar, a count of finished
 * phases and a line for each phase. `useFarmPhases` supplies both the phases and their average.
 * What is decided here is which phases count as done and how each state looks.
 */
import { StyleSheet, View } from 'react-native'
import { Colors } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { Text } from '@/ui/text'
import { type PhaseState as Phase, useFarmPhases } from './use-farm-phases'

const DONE = '#16a34a'
const RUNNING = '#d97706'

/**
 * Goes by the percentage and ignores the status: a phase marked 'completed' at 90 is not done, and
 * one at 100 is, whatever its status. The count and the lines both use this test, so they agree.
 */
const isDone = (phase: Phase) => phase.completion_pct >= 100

/** How far a farm's establishment has come; neither figure nor bar until its phases have been read. */
export function PhaseProgress({ farmId }: { farmId: string }) {
  const progress = useFarmPhases(farmId)
  if (!progress) return <Heading figure="—" color="mutedForeground" />

  const { phases, average } = progress
  // Green needs an average of exactly 100, so 99 still has the primary colour. With no phases, the
  // count below is left out.
  const color = average === 100 ? DONE : Colors.light.primary
  return (
    <View style={styles.block}>
      <Heading figure={`${average}%`} color={color} />
      <View style={styles.track}>
        <View style={[styles.bar, { width: `${average}%`, backgroundColor: color }]} />
      </View>
      {phases.length > 0 ? (
        <Text size={12} color="mutedForeground">
          {`${phases.filter(isDone).length} من ${phases.length} مرحلة مكتملة`}
        </Text>
      ) : null}
      {phases.map((phase, index) => (
        <PhaseLine key={index} phase={phase} number={index + 1} />
      ))}
    </View>
  )
}

const Heading = ({ figure, color }: { figure: string; color: string }) => (
  <View style={styles.line}>
    <Text weight="semibold" style={styles.title}>
      مراحل التأسيس
    </Text>
    <Text weight="bold" color={color}>
      {figure}
    </Text>
  </View>
)

function PhaseLine({ phase, number }: { phase: Phase; number: number }) {
  // Being done is tested first, so a phase at 100 that is still 'in_progress' gets the check mark,
  // not the clock. A status other than 'in_progress' gets the plain circle until then.
  const [icon, color]: [IconName, string] = isDone(phase)
    ? ['check-circle', DONE]
    : phase.status === 'in_progress'
      ? ['clock', RUNNING]
      : ['circle', Colors.light.mutedForeground]
  return (
    <View style={styles.line}>
      <Icon name={icon} size={13} color={color} />
      <Text size={12} style={styles.title}>{`${number}. ${phase.title}`}</Text>
      <Text size={12} weight="semibold" color={isDone(phase) ? DONE : 'primary'}>
        {`${phase.completion_pct}%`}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  block: { gap: 5 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: { flex: 1 },
  track: {
    height: 6,
    overflow: 'hidden',
    borderRadius: 3,
    backgroundColor: Colors.light.border,
  },
  bar: { height: 6, borderRadius: 3 },
})
