import { StyleSheet } from 'react-native'
import { Column, Row } from '@/ui/layout'
import { Text } from '@/ui/text'

export type Stat = [label: string, value: number | string, color?: string]

/** The colour of a count that needs attention; grey at 0. */
export const ifAny = (count: number, color: string) => (count > 0 ? color : 'mutedForeground')

/** Figures that share a line in equal parts, each above its label. */
export const Stats = ({ stats }: { stats: readonly Stat[] }) => (
  <Row gap={4} style={styles.stats}>
    {stats.map(([label, value, color]) => (
      <Column key={label} grow gap={0} accessible accessibilityLabel={`${label}: ${value}`}>
        <Text weight="bold" size={18} color={color} style={styles.center}>
          {value}
        </Text>
        <Text size={12} color="mutedForeground" style={styles.center}>
          {label}
        </Text>
      </Column>
    ))}
  </Row>
)

const styles = StyleSheet.create({
  stats: { alignItems: 'flex-start' },
  center: { textAlign: 'center' },
})
