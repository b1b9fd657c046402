import { amountOf } from '@/lib/amount'

/** A number of animals, eggs or hives in a record's `extra_data`. */
export const countOf = (value: unknown) => Math.trunc(amountOf(value))

/** What a herd's daily record tells of a newborn, each in `extra_data`. */
export const NEWBORN_FIELDS = [
  'birth_id',
  'birth_date',
  'birth_gender',
  'birth_status',
  'mother_id',
] as const

/** How many were born by a record. Its form describes one newborn and asks for no number. */
export const bornIn = (extra: Record<string, unknown>) =>
  countOf(extra.births_count) || (NEWBORN_FIELDS.some((name) => extra[name]) ? 1 : 0)

/** By how many animals or hives a record says that its herd has grown, and how many have died. */
export const recordedIn = (extra: Record<string, unknown>) => ({
  total_births:
    bornIn(extra) +
    countOf(extra.hatch_count) +
    countOf(extra.hive_split_count) +
    countOf(extra.colony_added_count),
  total_deaths: countOf(extra.deaths_count) + countOf(extra.hatch_dead_count),
})
