import { amountOf } from '@/lib/amount'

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
  Math.trunc(amountOf(extra.births_count)) || (NEWBORN_FIELDS.some((name) => extra[name]) ? 1 : 0)
