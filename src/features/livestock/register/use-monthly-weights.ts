/*
 * Keeps one weight per month for the record at `ownerPath`, and saves new ones. Reading goes
 * through `useCardRecord`, which passes writes that the read list may lack to `withWeight`. Saving
 * looks up the month's current row first, posts the weight, and reloads the list if the server has
 * answered.
 */
import type { Amount } from '@/lib/amount'
import { apiPost, isQueued } from '@/lib/api'
import { ownChange } from '@/lib/own-changes'
import {
  readRows,
  useCardRecord,
  useWrite,
  type Waiting,
  type UnseenWrite,
  WEEK,
  withChange,
} from '@/lib/records'

type MonthlyWeight = {
  id?: string
  month_num: number
  weight_kg: Amount
  weighed_at?: string | null
}

const isOfMonth = (month: number) => (weight: MonthlyWeight) => weight.month_num === month

/** A new weight replaces that of its month. */
function withWeight(weights: Waiting<MonthlyWeight>[], write: UnseenWrite) {
  // `existing` is spread after `id`, so a listed row keeps its own id, and the answer's id serves
  // a month that had no row. `month_num` comes last and is the written one.
  const given = write.body as MonthlyWeight
  const existing = weights.find(isOfMonth(given.month_num))
  const { id } = (write.answer ?? {}) as Partial<MonthlyWeight>
  const { month_num } = given
  const weight = withChange({ id, weight_kg: null, ...existing, month_num }, write, given)
  // The changed weight moves to the front: a write for month 6 turns months [3, 6] into [6, 3].
  // With no existing row nothing is filtered out.
  return [weight, ...weights.filter((one) => one !== existing)]
}

export function useMonthlyWeights(ownerPath: string, isBirth: boolean) {
  const path = `${ownerPath}/weights`
  const { data, loading, error, refresh, applyWritesTo } = useCardRecord<Waiting<MonthlyWeight>[]>({
    key: ['monthly-weights', path],
    read: async () => (await readRows<MonthlyWeight>(path)).rows,
    offlineCopy: { key: `weights:${path}`, seconds: WEEK },
    applyWrite: (weights, write) =>
      write.path.startsWith(path) ? withWeight(weights, write) : weights,
  })
  // Before there is an answer, the list is built from the writes alone, so a weight just entered
  // can still be found by its month.
  const known = data ?? applyWritesTo([])
  const weightOf = (month: number) => known.find(isOfMonth(month))
  const saving = useWrite(
    async ({ month_num, weight_kg }: MonthlyWeight) => {
      const { weighed_at = null } = weightOf(month_num) ?? {}
      const body = {
        month_num,
        weight_kg,
        // A birth's weight is sent together with its date. Two equal values keep the stored date.
        ...(isBirth && { weighed_at: ownChange(weighed_at, weighed_at) }),
      }
      // A server may store two weights for one month, so an existing one is changed.
      const answer = await apiPost(path, body, { storedIn: { path, like: { month_num } } })
      // A queued write has not reached the server, so a reload would not bring it. The save does
      // not wait for the reload.
      if (!isQueued(answer)) void refresh()
      return answer
    },
    { fallback: 'فشل الحفظ', quiet: true },
  )
  const isWaiting = known.some(({ waiting }) => waiting)
  return { isWaiting, loading, error, refresh, weightOf, saving }
}
