/*
 * Adds up and words what records produced, and keeps the test for amounts and the colours that the
 * daily screens share. The result of `productionSums` is meant for `productionText`.
 */
import { type DailyRecord, isQuantityUpdate, sumsByUnit, unitOf } from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import { HUES } from '@/ui/colors'
import { formatFigure, formatQuantity } from '@/ui/format'

/** What was produced, unit by unit. */
export const productionSums = (records: DailyRecord[], type: string) =>
  sumsByUnit(
    records.filter(
      (record) => !isQuantityUpdate(record) && isAboveZero(record.production_quantity),
    ),
    (record) => ({ quantity: record.production_quantity, unit: unitOf(record), type }),
  )

/** A single sum is written without its unit, several with theirs. */
export const productionText = (sums: ReturnType<typeof productionSums>, decimals?: number) =>
  sums.length > 1
    ? sums.map(({ unit, sum }) => formatQuantity(sum, unit)).join(' + ')
    : formatFigure(sums[0]?.sum, decimals)

/**
 * Takes values of any type, as extras are untyped, and leaves their reading to `amountOf`.
 */
export const isAboveZero = (value: unknown) => amountOf(value) > 0

/**
 * Named by meaning, so that a figure looks alike in rows, tabs and form.
 */
export const FIGURE_COLORS = {
  production: HUES.green,
  revenue: HUES.gold,
  costs: HUES.red,
  stored: HUES.azure,
}
