const twoDigits = (part: number) => String(part).padStart(2, '0')

/** The day on which this instant falls on this device, as YYYY-MM-DD. */
export const dayOf = (instant: Date) =>
  `${String(instant.getFullYear()).padStart(4, '0')}-${twoDigits(instant.getMonth() + 1)}-${twoDigits(instant.getDate())}`

/** The device's calendar day. */
export const today = () => dayOf(new Date())

/** Whether a text is YYYY-MM-DD and names a day that exists. */
export function isCalendarDate(text: string) {
  if (!/^(?!0000)\d{4}-\d{2}-\d{2}$/.test(text)) return false
  const midnight = new Date(`${text}T00:00:00Z`)
  // Some engines refuse 31 February, others make it 3 March.
  return !Number.isNaN(midnight.getTime()) && midnight.toISOString().startsWith(text)
}

/** Sorts days, months or instants, the earlier first; a missing one is the earliest. */
export function compareDates(one: string | null | undefined, other: string | null | undefined) {
  const [first, second] = [one ?? '', other ?? '']
  return first < second ? -1 : first > second ? 1 : 0
}

const DAY_MS = 86_400_000

/** Days are counted in UTC, where each has 24 hours. */
const midnightOf = (day: string) => new Date(`${day}T00:00:00Z`)

export const addDays = (day: string, days: number) =>
  new Date(midnightOf(day).getTime() + days * DAY_MS).toISOString().slice(0, 10)

/** Negative when `to` is the earlier day. */
export const daysBetween = (from: string, to: string) =>
  (midnightOf(to).getTime() - midnightOf(from).getTime()) / DAY_MS

/** The month of a day, as YYYY-MM. */
export const monthOf = (day: string) => day.slice(0, 7)

/** Moves a month (YYYY-MM) or a day; a day that the new month lacks becomes its last. */
export function addMonths(monthOrDay: string, months: number): string {
  const first = midnightOf(`${monthOf(monthOrDay)}-01`)
  first.setUTCMonth(first.getUTCMonth() + months)
  const month = monthOf(first.toISOString())
  if (monthOrDay === monthOf(monthOrDay)) return month
  const day = month + monthOrDay.slice(7)
  return isCalendarDate(day) ? day : lastDayOf(month)
}

export const lastDayOf = (month: string) => addDays(`${addMonths(month, 1)}-01`, -1)

/** The week begins on Saturday, which is 0. */
export const weekdayOf = (day: string) => (midnightOf(day).getUTCDay() + 1) % 7

export const WEEKDAY_NAMES = [
  'السبت',
  'الأحد',
  'الاثنين',
  'الثلاثاء',
  'الأربعاء',
  'الخميس',
  'الجمعة',
]

export const startOfWeek = (day: string) => addDays(day, -weekdayOf(day))

/** Something is late from the day after its date; without a date, never. */
export const isPast = (day: string | null | undefined) => !!day && day < today()
