/*
 * Draws a percentage as a bar, alone or below its label and number.
 */
import { colorOf } from '@/ui/colors'
import { Column, Row } from '@/ui/layout'
import { ProgressBar } from '@/ui/figures/progress-bar'
import { Text } from '@/ui/text'
import { toneOf } from './percent'

/** Without `color` it is green, orange or red, by the rate. */
export const RateBar = ({ rate, color }: { rate: number; color?: string }) => (
  <ProgressBar value={rate} max={100} color={colorOf(color ?? toneOf(rate))} />
)

type LabelledRateProps = { label: string; rate: number; color?: string }

/**
 * Without `color` the number is `primary`, while the bar follows the rate: at 60 it gets the tone
 * `warning`. The rate is written as it comes, so callers must round it.
 */
export const LabelledRate = ({ label, rate, color }: LabelledRateProps) => (
  <Column gap={6} accessible accessibilityLabel={`${label}: ${rate}%`}>
    <Row style={{ justifyContent: 'space-between' }}>
      <Text weight="semibold">{label}</Text>
      <Text weight="bold" color={color ?? 'primary'}>{`${rate}%`}</Text>
    </Row>
    <RateBar rate={rate} color={color} />
  </Column>
)
