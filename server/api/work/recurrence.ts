import { addDays, addMonths, compareDates, daysBetween, monthOf } from '../../../src/lib/dates'

export type RecurringTask = {
  id: string
  /** The id of the first task, shared by all of its series. */
  series_id: string
  title: string
  recurrence_type: string
  scheduled_date: string | null
  /** The day from which the next dates are counted: 31 January, if the task itself fell on 28 February. */
  series_day: string | null
}

/** A task with the month for which it was planned. */
type Planned = RecurringTask & { month: string }

const DAYS_APART: Record<string, number> = { weekly: 7, biweekly: 14 }

const monthsSinceZero = (month: string) =>
  Number(month.slice(0, 4)) * 12 + Number(month.slice(5, 7))

/** A task of weekly work belongs to the month for which it was planned, even if moved into the next. */
export const withMonth = (task: RecurringTask): Planned => ({
  ...task,
  month: monthOf(
    (DAYS_APART[task.recurrence_type] && task.series_day) || task.scheduled_date || '',
  ),
})

/** The days of a month on which recurring work falls. Work without a date recurs without one. */
export function datesIn(
  month: string,
  { recurrence_type, series_day }: Pick<RecurringTask, 'recurrence_type' | 'series_day'>,
): (string | null)[] {
  if (!series_day) return [null]
  const apart = DAYS_APART[recurrence_type]
  if (!apart) {
    const months = monthsSinceZero(month) - monthsSinceZero(series_day)
    const isDue = recurrence_type !== 'quarterly' || months % 3 === 0
    return isDue ? [addMonths(series_day, months)] : []
  }
  const dates = []
  const offset = daysBetween(`${month}-01`, series_day) % apart
  let day = addDays(`${month}-01`, offset < 0 ? offset + apart : offset)
  for (; monthOf(day) === month; day = addDays(day, apart)) dates.push(day)
  return dates
}

/** The tasks that a series has in a month, each with the id of the one that it repeats. */
export const tasksIn = (month: string, task: RecurringTask) =>
  datesIn(month, task).map((date) => ({
    id: task.id,
    month,
    date,
    series_day: DAYS_APART[task.recurrence_type] ? date : task.series_day,
  }))

function nextMonthOf(task: RecurringTask, month: string) {
  let next = addMonths(month, 1)
  while (datesIn(next, task).length === 0) next = addMonths(next, 1)
  return next
}

/** Whether `other` belongs to the series of `task`, as does the same work planned by hand for one of its days. */
const isOfSeries = (task: RecurringTask, other: Planned) =>
  other.series_id === task.series_id ||
  (other.title === task.title &&
    other.recurrence_type === task.recurrence_type &&
    datesIn(other.month, task).includes(other.scheduled_date))

/**
 * The tasks to add when a month is archived. A series gets none if `planned` already has its next task.
 * If that task's month was archived first, the series goes on from that month.
 */
export function nextTasksOf(
  tasks: readonly RecurringTask[],
  month: string,
  planned: readonly Planned[],
) {
  // Weekly work has several tasks in a month, and goes on from the last.
  const inOrder = [...tasks].sort((one, other) =>
    compareDates(one.scheduled_date, other.scheduled_date),
  )
  const series = new Map(inOrder.map((task) => [task.series_id, task]))
  return [...series.values()].flatMap((task) => {
    const next = nextMonthOf(task, month)
    const isPlanned = planned.some(
      (other) => other.month > month && other.month <= next && isOfSeries(task, other),
    )
    return isPlanned ? [] : tasksIn(next, task)
  })
}
