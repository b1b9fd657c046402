/*
 * Draws a labelled bar for a share that the caller has already worked out. `percent` is on a scale
 * of 0 to 100 and isn't limited here; `value` is free text, and null leaves its place empty.
 */
import { Colors } from '@/ui/colors'
import { Column, Row } from '@/ui/layout'
import { ProgressBar } from '@/ui/figures/progress-bar'
import { Text } from '@/ui/text'

type ProgressProps = { label: string; value?: string | null; percent: number; color?: string }

/** A progress bar under its label and its value. */
export const Progress = ({
  label,
  value,
  percent,
  color = Colors.light.primary,
}: ProgressProps) => (
  <Column gap={4}>
    <Row style={{ justifyContent: 'space-between' }}>
      <Text size={13} weight="semibold" color={color}>
        {label}
      </Text>
      <Text size={12} color="mutedForeground">
        {value}
      </Text>
    </Row>
    <ProgressBar value={percent} max={100} color={color} />
  </Column>
)
