/*
 * Shows one month's tasks as a card that folds, with a count of those done and, once all are, a
 * finished look and the archive button. `tasks` serves only for counting, as the rows arrive
 * ready-made in `children`. Folding is the only state; the rest is derived on each render and so
 * follows the list.
 */
import { type ReactNode, useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { isOpen } from '@/features/work'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { monthLabel } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Text } from '@/ui/text'
import type { CareTask } from '../care-task'
import { DONE_COLOR } from '../care-task-row'

type MonthCardProps = {
  month: string
  tasks: readonly CareTask[]
  /** Given to those who may archive the month, once it is finished. */
  onArchive?: () => void
  archiving: boolean
  /** The rows of its tasks. */
  children: ReactNode
}

export function MonthCard({ month, tasks, onArchive, archiving, children }: MonthCardProps) {
  // Folding takes the rows and the archive button out of the tree, while the count stays readable
  // in the head.
  const [open, setOpen] = useState(true)
  // Whatever is no longer open counts as done: three tasks with one still open show as (2/3).
  const done = tasks.filter((task) => !isOpen(task)).length
  // An empty list would count as finished, 0 of 0; the months in `MonthlyCareTab` come from the
  // tasks themselves, so each card there has at least one.
  const isFinished = done === tasks.length
  const label = monthLabel(month)
  return (
    <Card
      padding={12}
      role="group"
      aria-label={label}
      style={[styles.card, isFinished && styles.finished]}
    >
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${label} (${done}/${tasks.length})`}
        aria-expanded={open}
        onPress={() => setOpen(!open)}
        style={styles.head}
      >
        <View style={[styles.dot, isFinished && { backgroundColor: DONE_COLOR }]} />
        <Text weight="bold" size={15}>
          {label}
        </Text>
        <Text color="mutedForeground" style={styles.count}>{`(${done}/${tasks.length})`}</Text>
        {isFinished ? (
          <Badge size="sm" variant="success" label="مكتمل" style={styles.badge} />
        ) : null}
        <Icon name={open ? 'chevron-up' : 'chevron-down'} color="mutedForeground" />
      </Pressable>
      {open ? children : null}
      {open && isFinished && onArchive ? (
        <Button
          variant="outline"
          label={`أرشفة شهر ${label}`}
          icon={<Icon name="archive" size={16} color="primary" />}
          loading={archiving}
          onPress={onArchive}
        />
      ) : null}
    </Card>
  )
}

/**
 * At its minimum height the head stays 44 high to press, yet its negative margins make it take
 * only 36 in the card.
 */
const styles = StyleSheet.create({
  card: { gap: 8 },
  finished: { borderColor: DONE_COLOR },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44, marginVertical: -4 },
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: Colors.light.accent },
  count: { flex: 1 },
  badge: { alignSelf: 'center' },
})
