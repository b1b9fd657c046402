import { type DailyRecord, type DailyRecordCategory, isSaleAlone } from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import { ownChange, ownNotes } from '@/lib/own-changes'
import {
  type EntryValues,
  extraFields,
  type Field,
  isOtherSplit,
  quantityField,
  splitOf,
  usagesOf,
} from './entry-values'

/** What stands in the form, and which of it the person has changed. */
type Typed = {
  category: DailyRecordCategory
  /** In which a herd's yield is counted. */
  unit: string
  values: EntryValues
  changes: Partial<EntryValues>
}

/** These values under their names; an empty list is no value. */
const picked = (values: Partial<EntryValues>, names: readonly Field[]) =>
  Object.fromEntries(
    names
      .filter((name) => name in values)
      .map((name) => [name, values[name]] as const)
      .map(([name, value]) => [name, Array.isArray(value) && value.length === 0 ? null : value]),
  )

/** The fields that go as they were typed. A herd's form has none for the unit. */
const plainFields = (category: DailyRecordCategory): Field[] => [
  'record_date',
  'operations_performed',
  'costs_amount',
  'costs_notes',
  'buyer_name',
  'notes',
  ...(category === 'livestock' ? [] : (['production_unit'] as const)),
]

const priceOf = ({ sale_status, sale_price_per_unit }: EntryValues) => ({
  sale_price_per_unit: sale_status === 'stored' ? null : sale_price_per_unit,
})

const productionOf = ({ category, unit, values }: Typed, origin?: DailyRecord) => ({
  ...splitOf(values, category),
  ...(category === 'livestock' && {
    production_unit: values.milk_quantity && ((unit === 'لتر' && origin?.production_unit) || unit),
  }),
})

/** The keys of `extra_data` that the form doesn't show, or leaves empty, but that follow from the others. */
function derivedExtra({ values, changes }: Typed, origin?: DailyRecord) {
  const { nursery_item_name, newborns_list } = origin?.extra_data ?? {}
  const extra: Record<string, unknown> = {}
  const { hatch_count, hatch_healthy_count: healthy, hatch_dead_count: dead } = values
  const isCounted = 'hatch_healthy_count' in changes || 'hatch_dead_count' in changes
  // As many hatched as are healthy and dead, unless somebody has just typed another number.
  if (isCounted && !changes.hatch_count && (healthy || !hatch_count))
    extra.hatch_count = String(amountOf(healthy) + amountOf(dead))
  if (changes.nursery_item_id && nursery_item_name) extra.nursery_item_name = values.production_unit
  if (changes.mother_id && Array.isArray(newborns_list))
    extra.newborns_list = newborns_list.map((newborn) => ({
      ...newborn,
      mother_id: newborn?.mother_id || changes.mother_id,
    }))
  return extra
}

/** A refused sale of animals goes out again, with its total as it was typed unless the price is new. */
const repeatedSale = ({ values, changes }: Typed, refused: DailyRecord) => ({
  ...picked(values, ['sale_status', 'sale_quantity']),
  ...(!('sale_price_per_unit' in changes) && { total_revenue: refused.total_revenue }),
})

/** Whether all is sold for nothing, though nobody has chosen so: the form begins with a full sale. */
export const isPriceForgotten = ({ category, values, changes }: Typed) =>
  values.sale_status === 'sold' &&
  !('sale_status' in changes) &&
  amountOf(values[quantityField(category)]) > 0 &&
  amountOf(values.sale_price_per_unit) === 0

/** All of a new record; `refused` is an earlier try, from which the form was filled. */
export function newRecordBody(typed: Typed, refused?: DailyRecord): Record<string, unknown> {
  const { category, values } = typed
  const warehouse_usages = usagesOf(values)
  const extra = {
    ...(category === 'livestock' && { births_count: null, newborns_list: null }),
    ...refused?.extra_data,
    ...picked(values, extraFields(category)),
    ...derivedExtra(typed, refused),
    // They go out of the warehouse by a write of their own.
    ...(warehouse_usages.length > 0 && { warehouse_usages }),
  }
  return {
    ...picked(values, plainFields(category)),
    // The form begins with a unit, which says nothing without a quantity.
    ...(!values.production_quantity && { production_unit: null }),
    ...(refused && isSaleAlone(refused)
      ? repeatedSale(typed, refused)
      : productionOf(typed, refused)),
    ...priceOf(values),
    extra_data: Object.keys(extra).length > 0 ? extra : null,
  }
}

/** What an edit touches. The split goes as a whole, so that it adds up whatever a colleague changed. */
export function changedRecordBody(typed: Typed, record: DailyRecord) {
  const { category, values, changes } = typed
  const extra = { ...picked(changes, extraFields(category)), ...derivedExtra(typed, record) }
  const { production_unit } = values
  const isFirstHarvest = 'production_quantity' in changes && !record.production_unit
  return {
    ...picked(changes, plainFields(category)),
    ...(isFirstHarvest && production_unit && { production_unit }),
    ...('notes' in changes && { notes: ownNotes(record.notes, changes.notes) }),
    ...(isOtherSplit(values, record, category) && productionOf(typed, record)),
    ...(('sale_price_per_unit' in changes || 'sale_status' in changes) && priceOf(values)),
    ...(Object.keys(extra).length > 0 && {
      extra_data: ownChange(record.extra_data, { ...record.extra_data, ...extra }),
    }),
  }
}
