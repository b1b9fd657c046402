/*
 * Shows a title, a percentage and a bar, with a line of text and optional children below.
 */
import type { ReactNode } from 'react'
import { Card } from '@/ui/card'
import { Colors, HUES } from '@/ui/colors'
import { Heading } from '@/ui/heading'
import { Column, Row } from '@/ui/layout'
import { ProgressBar } from '@/ui/figures/progress-bar'
import { Text } from '@/ui/text'

/**
 * Only exactly 100 turns green: 99.9 keeps the primary colour.
 */
export const progressColor = (percent: number) =>
  percent === 100 ? HUES.green : Colors.light.primary

type ProgressCardProps = { title: string; percent: number; done: string; children?: ReactNode }

/** The progress of all phases or sections together, shown above them. */
export function ProgressCard({ title, percent, done, children }: ProgressCardProps) {
  // Worked out once, so that the number and the bar can't differ. The percentage is printed as it
  // comes, so 33.3 reads `33.3%` unless the caller rounds it.
  const color = progressColor(percent)
  return (
    <Card style={{ gap: 8 }}>
      <Row>
        <Column grow>
          <Heading title={title} />
        </Column>
        <Text weight="bold" size={26} color={color}>{`${percent}%`}</Text>
      </Row>
      <ProgressBar value={percent} max={100} color={color} />
      <Text size={13} color="mutedForeground">
        {done}
      </Text>
      {children}
    </Card>
  )
}
