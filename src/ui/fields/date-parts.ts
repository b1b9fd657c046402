export type DateParts = { year: string; month: string; day: string }

const noDate: DateParts = { year: '', month: '', day: '' }

/** A stored date as the texts of its three boxes. A text without three parts leaves them empty. */
export function parseDate(value: string): DateParts {
  const [year = '', month = '', day = '', ...more] = value.split('-')
  return day && !more.length ? { year, month, day } : noDate
}

/** The boxes as YYYY-MM-DD: an empty text if all are empty, null while the date is unfinished. */
export function buildDate(day: string, month: string, year: string) {
  if (!day && !month && !year) return ''
  const [dd, mm] = [day.padStart(2, '0'), month.padStart(2, '0')]
  if (dd === '00' || mm === '00' || year.length < 4) return null
  return `${year}-${mm}-${dd}`
}
