/*
 * Ranks the employees by completion rate, one card each, below a header that singles out the best
 * and the most delayed. The order and both standouts are worked out beforehand in adminKPIsOf;
 * this code only numbers the rows and picks colours. CardList supplies the cards and opens the
 * employees screen on a tap.
 */
import { StyleSheet, View } from 'react-native'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { Column, Row, SideBySide } from '@/ui/layout'
import { CardTitle } from '@/ui/record-card'
import { Text } from '@/ui/text'
import { toneOf } from '../percent'
import { RateBar } from '../rate'
import { ifAny, Stats } from '../stats'
import type { AdminKPIs, EmployeePerformance } from './admin-kpis'
import { CardList } from './card-list'
import { ToneBadge } from './tone-badge'

/**
 * The position is simply the place in the sorted rows, counted from 1. Another order of
 * employeePerformance would change the numbers too.
 */
export const EmployeesTab = (kpis: AdminKPIs) => (
  <CardList
    rows={kpis.employeePerformance}
    route="/(app)/employees"
    empty={{ icon: 'users', title: 'لا يوجد موظفون' }}
    header={<Standouts {...kpis} />}
  >
    {(employee, index) => <Performance {...employee} position={index + 1} />}
  </CardList>
)

/**
 * Either card may be absent: there is no top employee without employees, and no delayed one while
 * nobody has an overdue task. The same person can appear in both.
 */
const Standouts = ({ topEmployee: top, mostDelayedEmployee: delayed }: AdminKPIs) => (
  <SideBySide>
    {top && (
      <Standout
        mark="🏆"
        title="الأعلى أداءً"
        name={top.full_name}
        figure={`${top.completion_rate}% إنجاز`}
        tone="success"
      />
    )}
    {delayed && (
      <Standout
        mark="⚠️"
        title="مهام متأخرة"
        name={delayed.full_name}
        figure={`${delayed.overdue_tasks} مهمة متأخرة`}
        tone="danger"
      />
    )}
  </SideBySide>
)

/**
 * The tone is limited to two names because it is used twice as a palette key, as it is and with
 * 'Light' appended: 'danger' gives the border and 'dangerLight' the background.
 */
type StandoutProps = Record<'mark' | 'title' | 'name' | 'figure', string> & {
  tone: 'success' | 'danger'
}

/**
 * `accessible` makes the card one element for a screen reader, which then reads the label instead
 * of the emoji and three separate texts.
 */
const Standout = ({ mark, title, name, figure, tone }: StandoutProps) => (
  <Card
    accessible
    accessibilityLabel={`${title}: ${name}، ${figure}`}
    elevation="none"
    padding={12}
    style={[
      styles.standout,
      { borderColor: Colors.light[tone], backgroundColor: Colors.light[`${tone}Light`] },
    ]}
  >
    <Text size={22}>{mark}</Text>
    <Text size={12} color={tone}>
      {title}
    </Text>
    <Text weight="bold" numberOfLines={1}>
      {name}
    </Text>
    <Text weight="semibold" size={13} color={tone}>
      {figure}
    </Text>
  </Card>
)

function Performance({ position, ...employee }: EmployeePerformance & { position: number }) {
  const { role_title, branch_name, completion_rate: rate, overdue_tasks } = employee
  // Goes by position alone, so of four employees with equal rates the first three are highlighted
  // and the fourth is not. In a list of three or fewer, all are.
  const leads = position <= 3
  return (
    <>
      <Row>
        <View style={[styles.position, leads && styles.leading]}>
          <Text weight="bold" size={13} color={leads ? 'primaryForeground' : 'mutedForeground'}>
            {position}
          </Text>
        </View>
        <Column grow>
          <CardTitle
            title={employee.full_name}
            note={(role_title || '—') + (branch_name ? ` · ${branch_name}` : '')}
          />
        </Column>
        <ToneBadge label={`${rate}%`} tone={toneOf(rate)} />
      </Row>
      <RateBar rate={rate} />
      <Stats
        stats={[
          ['إجمالي المهام', employee.total_tasks],
          ['مكتملة', employee.completed_tasks, 'success'],
          ['متأخرة', overdue_tasks, ifAny(overdue_tasks, 'danger')],
        ]}
      />
    </>
  )
}

/**
 * The circle has a minimum width and side padding instead of a fixed width, so that a position
 * with many digits widens it.
 */
const styles = StyleSheet.create({
  standout: { alignItems: 'center', marginBottom: 12 },
  position: {
    minWidth: 32,
    height: 32,
    paddingHorizontal: 4,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.light.muted,
  },
  leading: { backgroundColor: Colors.light.primary },
})
