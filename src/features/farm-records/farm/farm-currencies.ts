/*
 * Collects the currency of farms into a map by farm id, from the table or page by page from the
 * server. If the table does not know the column, the server is asked instead; other failures of
 * the table read are passed on.
 */
import { apiGet } from '@/lib/api'
import { pagedSelect } from '@/lib/tables'
import { getSupabase } from '@/lib/supabase'
import { tableOrServer } from '@/lib/tables/table-or-server'
import { isUnknownColumn } from '@/lib/tables/answer-of'

type Farm = { id: string; currency: string | null }

const readTable = () =>
  pagedSelect<Farm>(() => getSupabase().from('farms').select<string, Farm>('id, currency'))

async function askServer() {
  const farms: Farm[] = []
  for (let page = 0; ; page++) {
    const { data = [], hasMore } = await apiGet<{ data?: Farm[]; hasMore?: boolean }>(
      `/farms?page=${page}&limit=500`,
    )
    farms.push(...data)
    // An empty page also ends the loop, even if the answer claims that more follow.
    if (!hasMore || data.length === 0) return farms
  }
}

/** Each farm's currency by its id, for records without one. The table may lack this column. */
export async function readFarmCurrencies() {
  const farms = await tableOrServer(
    () =>
      readTable().catch((failure) => {
        if (isUnknownColumn(failure)) return askServer()
        throw failure
      }),
    askServer,
  )
  return new Map(farms.map(({ id, currency }) => [id, currency]))
}
