import type { ColorName } from '@/ui/colors'

/** Both days are included. An empty text sets no limit. */
export type DateRange = { dateFrom: string; dateTo: string }

export const NO_RANGE: DateRange = { dateFrom: '', dateTo: '' }

/** The days of a report, and the `signal` that cancels its reads. */
export type ReportRequest = DateRange & { signal: AbortSignal }

export type SummaryCard = { label: string; value: number | string; color?: ColorName }

/** `cells` makes the texts only when needed: of thousands of rows few are ever drawn. */
type ReportItem = { id: string; cells: () => string[] }

export type ReportResult = {
  exportTitle: string
  summary: SummaryCard[]
  headers: string[]
  items: ReportItem[]
}

export const card = (label: string, value: number | string, color?: ColorName): SummaryCard => ({
  label,
  value,
  color,
})

type Cell = string | number | null | undefined | false

/** `columns` has each column's title, and what it shows of a row. An empty cell shows a dash. */
export function tableOf<Row extends { id: string }>(
  rows: readonly Row[],
  columns: Record<string, (row: Row) => Cell>,
) {
  const textOf = (cell: Cell) => (cell || cell === 0 ? String(cell) : '-')
  return {
    headers: Object.keys(columns),
    items: rows.map((row) => ({
      id: row.id,
      cells: () => Object.values(columns).map((column) => textOf(column(row))),
    })),
  }
}
