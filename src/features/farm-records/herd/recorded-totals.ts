import { amountOf } from '@/lib/amount'
import { isRegisteredAnimalSale } from '../daily/animal-sale'
import type { DailyRecord } from '../daily/daily-record'

/** A number of animals, eggs or hives in a record's `extra_data`. */
export const countOf = (value: unknown) => Math.trunc(amountOf(value))

/** The fields in a daily record's `extra_data` that describe a newborn. */
const NEWBORN_FIELDS = [
  'birth_id',
  'birth_date',
  'birth_gender',
  'birth_status',
  'mother_id',
] as const

/** How many animals were born. A record that describes a newborn without a number counts as one. */
export const bornIn = (extra: Record<string, unknown>) =>
  countOf(extra.births_count) || (NEWBORN_FIELDS.some((name) => extra[name]) ? 1 : 0)

/** What a record adds to its project's totals. Chicks that died at hatching don't count as born. */
export const recordedTotalsOf = (
  record: Pick<DailyRecord, 'extra_data'> & Partial<DailyRecord>,
) => {
  const { extra_data: extra } = record
  return {
    total_births:
      bornIn(extra) +
      countOf(extra.hatch_count) -
      countOf(extra.hatch_dead_count) +
      countOf(extra.hive_split_count) +
      countOf(extra.colony_added_count),
    total_deaths: countOf(extra.deaths_count),
    total_sold: isRegisteredAnimalSale(record) ? countOf(record.sale_quantity) : 0,
  }
}
