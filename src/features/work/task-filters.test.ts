/*
 * Checks how tasks are filtered and sorted and how filters are counted. All dates are set relative
 * to today, so the expected results don't depend on the day of the run.
 */
import { addDays, today } from '@/lib/dates'
import {
  applyTaskFilters,
  countActiveFilters,
  EMPTY_FILTERS,
  type TaskFilters,
} from './task-filters'
import { byUrgency } from './work'

const [yesterday, tomorrow] = [addDays(today(), -1), addDays(today(), 1)]
/**
 * "late" and "dropped" share a date, so only the status keeps the cancelled one from being
 * overdue. "today" has its date in `scheduled_date` instead of `due_date`, and "undated" must drop
 * out as soon as either date limit is set.
 */
const tasks = [
  { id: 'late', status: 'in_progress', priority: 'high', task_type: 'report', due_date: yesterday },
  { id: 'dropped', status: 'cancelled', priority: 'low', task_type: 'urgent', due_date: yesterday },
  {
    id: 'today',
    status: 'pending',
    priority: 'high',
    task_type: 'pruning',
    scheduled_date: today(),
  },
  { id: 'undated', status: 'pending', priority: 'low', task_type: 'report', due_date: null },
]

test.each<[Partial<TaskFilters>, string]>([
  [{}, 'late dropped today undated'],
  [{ status: 'overdue' }, 'late'],
  [{ status: 'pending', priority: 'high' }, 'today'],
  [{ taskTypes: ['report', 'pruning'] }, 'late today undated'],
  [{ dateFrom: today(), dateTo: today() }, 'today'],
  [{ dateTo: tomorrow }, 'late dropped today'],
  [{ dateFrom: tomorrow, dateTo: yesterday }, ''],
])('%j keeps: %s', (filters, kept) => {
  const found = applyTaskFilters(tasks, { ...EMPTY_FILTERS, ...filters })
  expect(found.map(({ id }) => id).join(' ')).toBe(kept)
})

test('work is sorted by its date, and finished work comes last', () => {
  // Reversed first, so that the expected order can't simply be the one in `tasks`. The copy keeps
  // `tasks` itself unchanged.
  const shown = [...tasks].reverse().sort(byUrgency)
  expect(shown.map(({ id }) => id).join(' ')).toBe('late today undated dropped')
})

test('several types count as one filter, and a removed filter does not count', () => {
  // The two types count once, the undefined status not at all and the employee once, which makes
  // 2.
  expect(countActiveFilters({ taskTypes: ['a', 'b'], status: undefined, employeeId: 'e' })).toBe(2)
})
