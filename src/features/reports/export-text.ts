/*
 * Turns a built report into text for sharing: its title, today's date, the range if there is one,
 * the summary and the first rows, numbered.
 */
import { today } from '@/lib/dates'
import { formatDate } from '@/ui/format'
import type { DateRange, ReportResult } from './report'

const MAX_ROWS = 100

/** A report as plain text, with the range that it was built for. */
export function exportText(report: ReportResult, { dateFrom, dateTo }: DateRange) {
  const { exportTitle, summary, headers, items } = report
  // Cutting comes before `cells`, so no texts are made for rows that are left out.
  const rows = items.slice(0, MAX_ROWS).map(({ cells }, index) => {
    const named = cells().map((text, column) => `${headers[column]}: ${text}`)
    return `${index + 1}. ${named.join(' | ')}`
  })
  return [
    `📊 ${exportTitle}`,
    `📅 ${formatDate(today())}`,
    ...(dateFrom || dateTo ? [`📆 الفترة: ${dateFrom || '—'} إلى ${dateTo || '—'}`] : []),
    '',
    ...summary.map(({ label, value }) => `${label}: ${value}`),
    '',
    '─'.repeat(40),
    ...rows,
  ].join('\n')
}
