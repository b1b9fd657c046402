import {
  addDays,
  addMonths,
  lastDayOf,
  monthOf,
  startOfWeek,
  WEEKDAY_NAMES,
  weekdayOf,
} from '@/lib/dates'
import { monthLabel, monthName } from '@/ui/format'

export type CalendarView = 'month' | 'week' | 'day'

/** What a calendar shows: the chosen day, with its week or its month around it. */
export type CalendarPosition = { view: CalendarView; day: string }

/** The first and the last day, both included. */
export type Period = { from: string; to: string }

export function periodOf({ view, day }: CalendarPosition): Period {
  if (view === 'day') return { from: day, to: day }
  if (view === 'week') return { from: startOfWeek(day), to: addDays(startOfWeek(day), 6) }
  return { from: `${monthOf(day)}-01`, to: lastDayOf(monthOf(day)) }
}

export const liesIn = ({ from, to }: Period, day: string) => day >= from && day <= to

/** Moves the chosen day by so many months, weeks or days, and the period with it. */
export const stepped = ({ view, day }: CalendarPosition, steps: number): CalendarPosition => ({
  view,
  day: view === 'month' ? addMonths(day, steps) : addDays(day, view === 'week' ? 7 * steps : steps),
})

/** The period's days in rows of seven from Saturday on; null where a row reaches beyond it. */
export function weeksOf({ from, to }: Period) {
  const weeks: (string | null)[][] = []
  for (let start = startOfWeek(from); start <= to; start = addDays(start, 7)) {
    const days = Array.from({ length: 7 }, (_, index) => addDays(start, index))
    weeks.push(days.map((day) => (liesIn({ from, to }, day) ? day : null)))
  }
  return weeks
}

export const dayNumber = (day: string) => Number(day.slice(8))

const dayLabel = (day: string) => `${dayNumber(day)} ${monthLabel(day)}`

export const fullDayLabel = (day: string) => `${WEEKDAY_NAMES[weekdayOf(day)]} ${dayLabel(day)}`

export function periodTitle(position: CalendarPosition) {
  const { from, to } = periodOf(position)
  if (position.view === 'month') return monthLabel(from)
  if (position.view === 'day') return dayLabel(from)
  return monthOf(from) === monthOf(to)
    ? `${dayNumber(from)} – ${dayLabel(to)}`
    : `${dayNumber(from)} ${monthName(from)} – ${dayNumber(to)} ${monthName(to)}`
}
