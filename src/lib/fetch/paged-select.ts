type QueryError = { message?: string; code?: string; details?: string; hint?: string }
type Answer<Row> = { data: Row[] | null; error: QueryError | null }
type TableQuery<Row> = {
  order(column: 'id'): { range(from: number, to: number): PromiseLike<Answer<Row>> }
}

const PAGE_SIZE = 1000

function describe({ message, code, details, hint }: QueryError) {
  return [
    message || 'unknown',
    code && `code=${code}`,
    details && `details=${details}`,
    hint && `hint=${hint}`,
  ]
    .filter(Boolean)
    .join(' | ')
}

/**
 * Reads every row of a table query, so that totals are never made from a list that was cut off. The
 * query is built afresh for each page; `id` ends its order, so that no row repeats or goes missing.
 */
export async function pagedSelect<Row>(
  buildQuery: () => TableQuery<Row>,
  { hardCap = 100_000, label = 'pagedSelect' }: { hardCap?: number; label?: string } = {},
): Promise<Row[]> {
  const rows: Row[] = []
  for (let start = 0; ; start += PAGE_SIZE) {
    const { data, error } = await buildQuery()
      .order('id')
      .range(start, start + PAGE_SIZE - 1)
    if (error) throw new Error(`${label}: ${describe(error)}`)
    rows.push(...(data ?? []))
    if ((data?.length ?? 0) < PAGE_SIZE) return rows
    if (start + PAGE_SIZE >= hardCap) {
      throw new Error(
        `${label}: hard cap of ${hardCap} rows reached; refusing to silently truncate aggregate`,
      )
    }
  }
}
