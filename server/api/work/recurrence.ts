import { addDays, addMonths, daysBetween, monthOf } from '../../../src/lib/dates'

export type RecurringTask = {
  id: string
  title: string
  recurrence_type: string
  scheduled_date: string | null
  /** The day on which the work was first planned; the 31st stays the 31st after February. */
  first_date: string | null
}

/** What is planned already, also in months that were put away. */
type Planned = { title: string; recurrence_type: string; month: string }

type Plan = { planned: readonly Planned[]; archivedMonths: readonly string[] }

const DAYS_APART: Record<string, number> = { weekly: 7, biweekly: 14 }

const monthsSinceZero = (month: string) =>
  Number(month.slice(0, 4)) * 12 + Number(month.slice(5, 7))

/** The days of a month on which recurring work falls. Work without a date returns without one. */
export function datesIn(
  month: string,
  { recurrence_type, first_date }: Pick<RecurringTask, 'recurrence_type' | 'first_date'>,
) {
  if (!first_date) return [null]
  const apart = DAYS_APART[recurrence_type]
  if (!apart) {
    const months = monthsSinceZero(month) - monthsSinceZero(first_date)
    const isDue = recurrence_type !== 'quarterly' || months % 3 === 0
    return isDue ? [addMonths(first_date, months)] : []
  }
  const dates = []
  const offset = daysBetween(`${month}-01`, first_date) % apart
  let day = addDays(`${month}-01`, offset < 0 ? offset + apart : offset)
  for (; monthOf(day) === month; day = addDays(day, apart)) dates.push(day)
  return dates
}

function nextMonthOf(task: RecurringTask, month: string, archivedMonths: readonly string[]) {
  let next = addMonths(month, 1)
  while (archivedMonths.includes(next) || datesIn(next, task).length === 0)
    next = addMonths(next, 1)
  return next
}

/**
 * When the recurring tasks of a month that is put away are due again: in the next month that is not
 * put away itself, unless their later months are planned already.
 */
export function returnsOf(
  tasks: readonly RecurringTask[],
  month: string,
  { planned, archivedMonths }: Plan,
) {
  const returning = tasks.map((task) => {
    const next = nextMonthOf(task, month, archivedMonths)
    return { ...task, next, dates: datesIn(next, task) }
  })
  type Returning = (typeof returning)[number]
  const isPlanned = ({ title, recurrence_type, next }: Returning) =>
    planned.some(
      (other) =>
        other.title === title &&
        other.recurrence_type === recurrence_type &&
        other.month > month &&
        other.month <= next,
    )
  // Of weekly work the month holds several; the last week's stand for all.
  const isRepeated = ({ title, scheduled_date, dates }: Returning) =>
    dates.length > 1 &&
    returning.some(
      (other) =>
        other.title === title &&
        String(other.dates) === String(dates) &&
        other.scheduled_date! > scheduled_date!,
    )
  return returning
    .filter((task) => !isPlanned(task) && !isRepeated(task))
    .flatMap(({ id, next, dates }) => dates.map((date) => ({ id, month: next, date })))
}
