import type { ColorName } from '@/ui/colors'

/** Both days count; an empty text sets no bound. */
export type DateRange = { dateFrom: string; dateTo: string }

export const NO_RANGE: DateRange = { dateFrom: '', dateTo: '' }

/** What a report is built for. With the `signal` it is given up. */
export type ReportRequest = DateRange & { signal: AbortSignal }

export type SummaryCard = { label: string; value: number | string; color?: ColorName }

/** Its texts are made when they are needed: of thousands of rows few are ever drawn. */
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

/** Each column by its title, in order. A cell with nothing to say shows a dash. */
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
