import { type EnteredRecord, recordBeforeAndAfter } from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import type { UnseenWrite } from '@/lib/records'

/** How much a write of this phone adds to the sums of records, or takes off. */
export function moneyChangeOf(write: UnseenWrite, isCounted: (record: EnteredRecord) => boolean) {
  const { before, after } = recordBeforeAndAfter(write)
  const [was, is] = [before, after].map((record) =>
    record && isCounted(record) ? record : undefined,
  )
  const revenue = amountOf(is?.total_revenue) - amountOf(was?.total_revenue)
  const costs = amountOf(is?.costs_amount) - amountOf(was?.costs_amount)
  return { records: (is ? 1 : 0) - (was ? 1 : 0), revenue, costs, net: revenue - costs }
}
