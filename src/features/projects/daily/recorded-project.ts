import { type DailyRecord, type FarmProject } from '@/features/farm-records'
import { amountOf, sumOf } from '@/lib/amount'
import { HUES } from '@/ui/colors'

/** What the screens over a project's records need to know of it. */
export type RecordedProject = Pick<FarmProject, 'id' | 'farm_id' | 'name' | 'project_type'> &
  Partial<FarmProject>

export type RecordScreenProps = {
  project: RecordedProject
  /** Whether the viewer may add records. */
  canEdit: boolean
  currency?: string | null
}

/** A corrected head count stands among the records, but nothing was produced. */
export const isWork = (record: DailyRecord) => record.record_source !== 'quantity_update'

export const totalsOf = (records: DailyRecord[]) => ({
  production: sumOf(records.filter(isWork), (record) => record.production_quantity),
  revenue: sumOf(records, (record) => record.total_revenue),
  costs: sumOf(records, (record) => record.costs_amount),
})

export const isAboveZero = (value: unknown) => amountOf(value) > 0

/** A number of animals, eggs or hives in a record's `extra_data`. */
export const countOf = (value: unknown) => Math.trunc(amountOf(value))

export const FIGURE_COLORS = {
  production: HUES.green,
  revenue: HUES.gold,
  costs: HUES.red,
  stored: HUES.azure,
}
