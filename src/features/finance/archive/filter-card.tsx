/*
 * Draws the filters of the archive: year and month are always in view, while project, type of
 * operation and employee unfold on a tap. The chosen values live with the caller, and the card
 * itself remembers only whether it is unfolded. Each choice passes just the changed fields to
 * `onChange`, so the caller must merge them into its filters. An empty value means that a filter
 * is off.
 */
import { useState } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import type { FarmProject } from '@/features/farm-records'
import { addMonths } from '@/lib/dates'
import type { Option } from '@/lib/labels'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { FilterChips } from '@/ui/lists/filter-chip'
import { MONTH_NAMES } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { Text } from '@/ui/text'
import {
  type ArchiveFilters,
  type FarmArchivePage,
  latestYears,
  CLEARED_FILTERS,
  OPERATION_TYPES,
} from './farm-archive'

type FilterCardProps = {
  filters: ArchiveFilters
  projects: FarmProject[]
  employees?: FarmArchivePage['employees']
  onChange: (changes: Partial<ArchiveFilters>) => void
}

export function FilterCard({ filters, projects, employees = [], onChange }: FilterCardProps) {
  const [expanded, setExpanded] = useState(false)
  const { year, project_id, operation_type, employee_id } = filters
  // Counts only the filters that can be folded away, so that the badge still tells of them when
  // they are out of sight.
  const count = [project_id, operation_type, employee_id].filter(Boolean).length

  // Leaves out the whole choice if there are no options, for example before the employees have
  // arrived. The chip put in front has the value '' and so turns the filter off.
  const choice = (label: string, name: keyof ArchiveFilters, options: readonly Option[]) =>
    options.length > 0 && (
      <Choice
        label={label}
        options={[{ value: '', label: 'الكل' }, ...options]}
        value={filters[name]}
        onChange={(value) => onChange({ [name]: value })}
      />
    )
  // Each value carries its year: with 2026 chosen, index 2 gives '2026-03'. A chosen month would
  // therefore still point to the old year after a change of year, which is why choosing a year
  // also resets `month`.
  const months = MONTH_NAMES.map((label, index) => ({
    label,
    value: addMonths(`${year}-01`, index),
  }))
  const projectOptions = projects.map(({ id, name }) => ({ value: id, label: name }))
  const employeeOptions = employees.map(({ id, full_name }) => ({ value: id, label: full_name }))

  // The year uses `Choice` directly, without the chip for all, because the query falls back on the
  // year when no month is chosen.
  return (
    <Card padding={0} style={styles.card}>
      <Pressable
        accessibilityRole="button"
        aria-expanded={expanded}
        onPress={() => setExpanded(!expanded)}
        style={styles.head}
      >
        <Row>
          <Icon name="filter" size={16} color="primary" />
          <Text weight="bold">تصفية</Text>
          {count > 0 ? <Badge size="sm" variant="primary" label={String(count)} /> : null}
        </Row>
        <Icon name={expanded ? 'chevron-up' : 'chevron-down'} size={18} color="mutedForeground" />
      </Pressable>
      <Choice
        label="السنة"
        options={latestYears().map((value) => ({ value, label: value }))}
        value={year}
        onChange={(year) => onChange({ year, month: '' })}
      />
      {choice('الشهر', 'month', months)}
      {expanded ? (
        <>
          {choice('المشروع', 'project_id', projectOptions)}
          {choice('نوع العملية', 'operation_type', OPERATION_TYPES)}
          {choice('الموظف', 'employee_id', employeeOptions)}
          {count > 0 ? (
            <Button variant="ghost" label="مسح الفلاتر" onPress={() => onChange(CLEARED_FILTERS)} />
          ) : null}
        </>
      ) : null}
    </Card>
  )
}

type ChoiceProps = {
  label: string
  options: readonly Option[]
  value: string
  onChange: (value: string) => void
}

/**
 * The group role and the label tell a screen reader which filter the chips belong to.
 */
const Choice = ({ label, ...chips }: ChoiceProps) => (
  <Column gap={0} role="group" aria-label={label}>
    <Text size={12} weight="semibold" color="mutedForeground" style={styles.label}>
      {label}
    </Text>
    <FilterChips plain {...chips} />
  </Column>
)

const styles = StyleSheet.create({
  card: { paddingBottom: 6 },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 48,
    paddingHorizontal: 16,
  },
  label: { paddingHorizontal: 16 },
})
