/*
 * Runs a daily record through the form's own steps without drawing it: initial values, typed
 * values, schema, request body. The result is a body on success and a text on failure, so callers
 * have to tell them apart or be sure of their input.
 */
import { type DailyRecord, type DailyRecordCategory, toDailyRecord } from '@/features/farm-records'
import { changedRecordBody, newRecordBody } from '@/features/projects/daily/form/entry-body'
import {
  type DailyRecordForm,
  EMPTY_DAILY_FORM,
  entrySchema,
  formOf,
} from '@/features/projects/daily/form/entry-values'
import { today } from '@/lib/dates'
import { applyChanges } from '@/lib/own-changes'
import { changedValues } from '@/ui/forms/value-kinds'

/** Returns what a daily record's form sends once this was typed, or the message of its first error. */
export function saveDailyForm(
  category: DailyRecordCategory,
  typed: Partial<DailyRecordForm>,
  record?: Partial<DailyRecord>,
  isEdit = !!record,
) {
  // The date is today's unless the record brings its own.
  const origin = record && toDailyRecord({ record_date: today(), ...record })
  const entry = { category, origin, isEdit, hasNurseryItems: category === 'nursery' }
  const filled = origin ? formOf(origin, category) : { ...EMPTY_DAILY_FORM, record_date: today() }
  const form = { ...filled, ...typed }
  const { data, error } = entrySchema(entry).safeParse(form)
  if (!data) return error.issues[0]?.message
  const read = { category, unit: 'لتر', values: data, changes: changedValues(data, filled, form) }
  // A record with `isEdit` set to false serves as the origin of a new record. Only an edit is
  // reduced to its changes.
  return origin && isEdit
    ? applyChanges(changedRecordBody(read, origin))
    : newRecordBody(read, origin)
}
