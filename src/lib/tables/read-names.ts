import { getSupabase } from '../supabase'
import { pagedSelect } from './paged-select'

/** So many ids fit into one address. For more, reading the whole table takes fewer requests. */
const MAX_IDS = 150

/**
 * The rows with these ids, for showing their names in a list. If they can't be read the result is
 * empty, and the list shows without names.
 */
export async function readNames<Row extends { id: string }>(
  table: string,
  columns: string,
  wantedIds: readonly (string | null | undefined)[],
  signal?: AbortSignal,
) {
  const ids = [...new Set(wantedIds.filter((id) => !!id))]
  const query = () => {
    const all = getSupabase().from(table).select<string, Row>(columns)
    return ids.length > MAX_IDS ? all : all.filter('id', 'in', `(${ids})`)
  }
  const rows = ids.length === 0 ? [] : await pagedSelect<Row>(query, { signal }).catch(() => [])
  return new Map(rows.map((row) => [row.id, row]))
}
