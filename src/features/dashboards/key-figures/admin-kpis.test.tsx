/*
 * Checks the pure calculations behind the key figures, adminKPIsOf and alertsOf, on hand-made rows
 * without a database. Small builders fill in the columns that a case does not care about, and
 * kpisOf completes the set of tables. Dates are taken relative to today, so what counts as late
 * does not depend on the day the tests run.
 */
import { addDays, today } from '@/lib/dates'
import { adminKPIsOf } from './admin-kpis'
import type { CompanyRows } from './company-rows'
import { alertsOf } from './smart-alerts'

const yesterday = addDays(today(), -1)

const employee = (id: string, branch_id: string | null = null, user_id: string | null = null) => ({
  id,
  user_id,
  branch_id,
  full_name: id,
  role_title: null,
})
const task = (assigned_to: string | null, status: string, due_date: string | null = null) => ({
  assigned_to,
  status,
  due_date,
  branch_id: 'north',
})
const care = (assigned_to: string, status: string, more = {}) => ({
  assigned_to,
  status,
  scheduled_date: yesterday,
  farm_id: 'farm',
  archived_at: null,
  ...more,
})

/**
 * Each table is empty by default except for one branch and its one farm. The spread comes last, so
 * a table given by a test replaces the default as a whole.
 */
const kpisOf = (rows: Partial<CompanyRows>) =>
  adminKPIsOf({
    employees: [],
    general_tasks: [],
    care_tasks: [],
    services: [],
    assets: [],
    contracts: [],
    branches: [{ id: 'north', name: 'الشمال', city: null }],
    farms: [{ id: 'farm', branch_id: 'north' }],
    ...rows,
  })

test("an employee's work is that of their record and their account, archived months included", () => {
  // The branch 'closed' is not among the branches, so 'idle' gets no branch name. He comes first
  // in the input but last in the result, which is sorted by completion rate.
  const kpis = kpisOf({
    employees: [employee('idle', 'closed'), employee('hassan', 'north', 'account')],
    farms: ['farm', 'second', 'third'].map((id) => ({ id, branch_id: 'north' })),
    contracts: Array(4).fill({ branch_id: 'north' }),
    general_tasks: [
      task('hassan', 'pending', yesterday),
      task('account', 'pending', today()),
      task('account', 'cancelled', yesterday),
      ...[1, 2, 3].map(() => task('hassan', 'pending')),
      task(null, 'in_progress', yesterday),
    ],
    care_tasks: [
      care('account', 'pending'),
      care('hassan', 'completed', { archived_at: yesterday }),
      care('hassan', 'pending', { archived_at: yesterday }),
      care('hassan', 'pending', { farm_id: 'archived' }),
    ],
  })
  // Six general tasks and two care tasks make 8; the archived pending one and the one of an
  // unlisted farm drop out. One of 8 is completed, 12.5%, shown as 13. Late are the general and
  // the care task pending since yesterday, but not the cancelled one, the one due today or those
  // without a date.
  const hassan = { total_tasks: 8, completed_tasks: 1, overdue_tasks: 2, completion_rate: 13 }
  expect(kpis).toMatchObject({
    employeePerformance: [
      { ...hassan, branch_name: 'الشمال' },
      { total_tasks: 0, completion_rate: 0, branch_name: undefined },
    ],
    topEmployee: { id: 'hassan' },
    mostDelayedEmployee: { id: 'hassan' },
    // Care tasks don't count for a branch.
    branchPerformance: [
      { active_farms: 3, active_employees: 1, active_contracts: 4, overdue_tasks: 2 },
    ],
  })
})

test('without work the first employee is on top, and nobody is delayed', () => {
  // Both rates are 0 and the sort is stable, so the input order decides who is on top. An overdue
  // count of 0 never qualifies as most delayed.
  expect(kpisOf({ employees: [employee('first'), employee('second')] })).toMatchObject({
    topEmployee: { id: 'first' },
    mostDelayedEmployee: undefined,
  })
})

test('groups of services and assets are in the order of their first appearance', () => {
  const { serviceActivity, assetStatus } = kpisOf({
    services: [
      { service_type: null, status: 'cancelled', farm_id: null },
      { service_type: 'pruning', status: 'in_progress', farm_id: 'farm' },
      { service_type: 'pruning', status: 'in_progress', farm_id: 'archived' },
      { service_type: null, status: 'completed', farm_id: 'farm' },
    ],
    assets: [{ status: 'in_use' }, { status: null }, { status: 'in_use' }],
  })
  // A missing type is grouped as 'other', and its cancelled request counts as pending: 2 - 1 - 0 =
  // 1. A service without a farm is kept, while the pruning of a farm that is not in the list is
  // dropped.
  expect(serviceActivity).toEqual([
    { service_type: 'other', total: 2, completed: 1, in_progress: 0, pending: 1 },
    { service_type: 'pruning', total: 1, completed: 0, in_progress: 1, pending: 0 },
  ])
  expect(assetStatus).toEqual([
    { status: 'in_use', count: 2 },
    { status: 'unknown', count: 1 },
  ])
})

test('alerts are sorted by severity, and each has an id of its own', () => {
  // The titles are the input positions, so the expected strings also prove that alerts of equal
  // severity keep their order.
  const alerts = alertsOf(
    [null, 'high', 'medium', 'high', 'unheard of'].map((severity, place) => ({
      severity,
      alert_type: 'task_overdue',
      description: '',
      title: `${place}`,
    })),
  )
  expect(alerts.map(({ title, severity }) => `${title} ${severity}`)).toEqual([
    '1 high',
    '3 high',
    '2 medium',
    '0 low',
    '4 low',
  ])
  // With one alert_type and no record_id, only the position can tell these ids apart:
  // task_overdue_0 to task_overdue_4.
  expect(new Set(alerts.map(({ id }) => id)).size).toBe(5)
})
