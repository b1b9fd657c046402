/*
 * Joins the pages of a list into one row list, after applying to each page the writes that its own
 * answer lacks.
 */
import type { OwnWrite } from '../offline/own-writes'
import { type Answer, type ApplyWrite, withOwnWrites } from './answer'

export type Page<Row> = { rows: Row[]; hasMore: boolean }

export const applyToPage =
  <Row>(apply: ApplyWrite<Row[]>): ApplyWrite<Page<Row>> =>
  (page, write) => {
    const rows = apply(page.rows, write)
    // The same page object means that the write didn't concern it, as `ApplyWrite` requires.
    return rows === page.rows ? page : { ...page, rows }
  }

/** Each page was read at its own time, so each lacks other writes. New rows show on the first. */
export function rowsOfPages<Row extends { id: string }>(
  [first, ...later]: [Answer<Page<Row>>, ...Answer<Page<Row>>[]],
  writes: readonly OwnWrite[],
  apply?: ApplyWrite<Page<Row>>,
) {
  const { rows } = withOwnWrites(first, writes, apply)
  if (later.length === 0) return rows
  const known = new Set(rows.map(({ id }) => id))
  const further = later.flatMap((page) => {
    const own = new Set(page.value.rows.map(({ id }) => id))
    // `apply` puts a creation on this page too, but its id isn't in `own`, so it shows on the
    // first page only. `add` returns the set, which is truthy, and so keeps the row while
    // recording its id.
    return withOwnWrites(page, writes, apply).rows.filter(
      ({ id }) => own.has(id) && !known.has(id) && known.add(id),
    )
  })
  return [...rows, ...further]
}
