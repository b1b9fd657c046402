import { dlog } from '../log'
import { answerOf, type TableAnswer } from './answer-of'

type Page<Row> = { data: Row[] | null; error: null } | (TableAnswer & { data: null })
type Ordered<Row> = { range(from: number, to: number): PromiseLike<Page<Row>> }
type TableQuery<Row> = { order(column: string): Ordered<Row> }

type Options = {
  /** At this many rows the read fails. */
  hardCap?: number
  /** Names the read in the log. */
  label?: string
  /** Once it is aborted, no further page is read. */
  signal?: AbortSignal
}

const PAGE_SIZE = 1000

/**
 * Reads every row of a table query, so that totals are never made from a list that was cut off. The
 * query is built anew for each page. `id` comes last in its order, otherwise pages could repeat or
 * miss a row.
 */
export const pagedSelect = <Row>(buildQuery: () => TableQuery<Row>, options?: Options) =>
  readPages(() => buildQuery().order('id'), options)

/** The same for rows without an `id`. The query brings an order in which no two rows are equal. */
export async function readPages<Row>(
  buildQuery: () => Ordered<Row>,
  { hardCap = 100_000, label = 'pagedSelect', signal }: Options = {},
): Promise<Row[]> {
  const rows: Row[] = []
  for (let start = 0; start < hardCap; start += PAGE_SIZE) {
    if (signal?.aborted) throw new Error(`${label}: given up`)
    const { data } = await answerOf(buildQuery().range(start, start + PAGE_SIZE - 1), label)
    rows.push(...(data ?? []))
    if ((data?.length ?? 0) < PAGE_SIZE) return rows
  }
  dlog('TABLE_ERROR', {
    msg: `${label}: hard cap of ${hardCap} rows reached; refusing to silently truncate aggregate`,
  })
  throw new Error('عدد السجلات أكبر من أن يُقرأ كاملاً')
}
