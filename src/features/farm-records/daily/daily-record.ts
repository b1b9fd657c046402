import { type Amount, roundMoney, sumOf } from '@/lib/amount'
import { compareDates } from '@/lib/dates'
import { isRecord, parseJson } from '@/lib/json'
import { labelOf } from '@/lib/labels'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import type { Waiting } from '@/lib/records'
import { ALL_OPERATIONS } from './operations'
import type { DailyRecordCategory } from './record-category'

/** One answer has at most this many records, and there is no second page. */
export const MAX_DAILY_RECORDS = 2000

type SaleStatus = 'none' | 'sold' | 'stored' | 'split'

/** One dated entry of a project, or of the whole farm. Money hidden from an investor is missing. */
export type DailyRecord = {
  id: string
  farm_id: string
  project_id?: string | null
  project?: { name: string; project_type?: string } | null
  project_category?: DailyRecordCategory | null
  record_date: string
  operations_performed: string[]
  production_quantity?: Amount
  production_unit?: string | null
  costs_amount?: Amount
  costs_notes?: string | null
  sale_status?: SaleStatus | null
  sale_quantity?: Amount
  stored_quantity?: Amount
  sale_price_per_unit?: Amount
  buyer_name?: string | null
  total_revenue?: Amount
  /** Set if the server made the record itself, such as for a sale from the store. */
  record_source?:
    | 'stock_sale'
    | 'quantity_update'
    | 'livestock_sale'
    | 'nursery_sale'
    | 'nursery_production'
    | 'nursery_operation'
    | 'purchase'
    | null
  /** The fields that only some categories or sources of records have. */
  extra_data: Record<string, unknown>
  notes?: string | null
  entered_by_profile?: { full_name: string | null } | null
  created_at?: string
}

/** Older records hold their lists and objects as JSON text. */
const parsed = (value: unknown) => (typeof value === 'string' ? parseJson(value) : value)

export function toStringArray(value: unknown): string[] {
  const list = parsed(value)
  return Array.isArray(list) ? list : []
}

/** Makes `operations_performed` a list and `extra_data` an object, whatever was stored. */
export function toDailyRecord<Row extends Partial<DailyRecord>>(row: Row) {
  const extra = parsed(row.extra_data)
  return {
    ...row,
    operations_performed: toStringArray(row.operations_performed),
    extra_data: isRecord(extra) ? extra : {},
  } as Row & DailyRecord
}

export const newestFirst = (records: Waiting<DailyRecord>[]) =>
  records.sort((one, other) => compareDates(other.record_date, one.record_date))

/** What records have cost and brought in. */
export function moneyOf(records: readonly Partial<DailyRecord>[]) {
  const revenue = sumOf(records, ({ total_revenue }) => total_revenue)
  const costs = sumOf(records, ({ costs_amount }) => costs_amount)
  return { revenue, costs, net: roundMoney(revenue - costs) }
}

/** The unit of its quantity. With a nursery's item, the field may hold the item's name instead. */
export const unitOf = ({ production_unit, extra_data }: Partial<DailyRecord>) =>
  extra_data?.nursery_item_id ? 'شتلة' : production_unit

/** What is written after its quantity: the unit, or the name of a nursery's item. */
export const producedKind = ({ production_unit, extra_data }: DailyRecord) =>
  (extra_data.nursery_item_name as string | undefined) ?? production_unit

/** A cost or revenue of the whole farm, which belongs to none of its projects. */
export const isGeneral = (record: DailyRecord) => !!record.extra_data.is_farm_general

/** A corrected head count. It is listed with the records, but nothing was produced or sold. */
export const isQuantityUpdate = ({ record_source }: { record_source?: string | null }) =>
  record_source === 'quantity_update'

/**
 * A sale by the head. It has also changed its herd, so its record can't be edited or deleted, otherwise
 * the two would differ. A registered animal's sale can.
 */
export const isHerdSale = ({ record_source }: Record<string, unknown>) =>
  record_source === 'livestock_sale'

export const generalNoteOf = (record: DailyRecord) =>
  record.extra_data.general_note as string | null | undefined

/** Its notes, each text once. The notes on costs are left out if costs are hidden. */
export const notesOf = (record: DailyRecord, showsCosts: boolean) => {
  const texts = [record.notes ?? generalNoteOf(record), showsCosts ? record.costs_notes : null]
  return [...new Set(texts.flatMap((text) => withNumbersInOrder(text?.trim()) || []))]
}

export const SALE_STATUS_LABELS = {
  sold: 'بيع كامل',
  stored: 'تخزين كامل',
  split: 'بيع + تخزين',
}

export const operationLabels = (record: Pick<DailyRecord, 'operations_performed'>) =>
  record.operations_performed.map((key) => labelOf(ALL_OPERATIONS, key))
