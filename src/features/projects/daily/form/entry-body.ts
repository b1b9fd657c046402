import { type DailyRecord, type DailyRecordCategory, isSaleOnly } from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import { ownChange, ownNotes } from '@/lib/own-changes'
import {
  type EntryValues,
  extraFields,
  type Field,
  isSplitChanged,
  quantityField,
  splitOf,
  usagesOf,
} from './entry-values'

/** The form's values, and those of them that the person has changed. */
type Typed = {
  category: DailyRecordCategory
  /** The unit of a herd's yield. */
  unit: string
  values: EntryValues
  changes: Partial<EntryValues>
}

/** The values with these names; an empty list becomes null. */
const picked = (values: Partial<EntryValues>, names: readonly Field[]) =>
  Object.fromEntries(
    names
      .filter((name) => name in values)
      .map((name) => [name, values[name]] as const)
      .map(([name, value]) => [name, Array.isArray(value) && value.length === 0 ? null : value]),
  )

/** The fields that are sent as typed. A herd's form has none for the unit. */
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
    // Fish are always weighed in kilos; other herds keep the unit that was stored.
    production_unit: values.milk_quantity && ((unit === 'لتر' && origin?.production_unit) || unit),
  }),
})

/** Values of `extra_data` that follow from other fields, unless somebody has just typed them. */
function derivedExtra({ values, changes }: Typed, origin?: DailyRecord) {
  const { nursery_item_name, newborns_list } = origin?.extra_data ?? {}
  const extra: Record<string, unknown> = {}
  const { hatch_count, hatch_healthy_count: healthy, hatch_dead_count: dead } = values
  const isCounted = 'hatch_healthy_count' in changes || 'hatch_dead_count' in changes
  // The chicks that hatched are the healthy and the dead ones.
  if (isCounted && !changes.hatch_count && (healthy || !hatch_count))
    extra.hatch_count = String(amountOf(healthy) + amountOf(dead))
  // `NurseryItemEntry` writes the chosen item's name into the unit.
  if (changes.nursery_item_id && nursery_item_name) extra.nursery_item_name = values.production_unit
  if (changes.mother_id && Array.isArray(newborns_list))
    extra.newborns_list = newborns_list.map((newborn) => ({
      ...newborn,
      mother_id: newborn?.mother_id || changes.mother_id,
    }))
  return extra
}

/** A refused sale of animals is sent again with its typed total, unless the price was changed. */
const repeatedSale = ({ values, changes }: Typed, refused: DailyRecord) => ({
  ...picked(values, ['sale_status', 'sale_quantity']),
  ...(!('sale_price_per_unit' in changes) && { total_revenue: refused.total_revenue }),
})

/** Whether all is sold without a price, only because the form starts with «sold» selected. */
export const isPriceForgotten = ({ category, values, changes }: Typed) =>
  values.sale_status === 'sold' &&
  !('sale_status' in changes) &&
  amountOf(values[quantityField(category)]) > 0 &&
  amountOf(values.sale_price_per_unit) === 0

/** The body of a new record; `refused` is the refused one that filled the form, if any. */
export function newRecordBody(typed: Typed, refused?: DailyRecord): Record<string, unknown> {
  const { category, values } = typed
  const warehouse_usages = usagesOf(values)
  const extra = {
    ...(category === 'livestock' && { births_count: null, newborns_list: null }),
    ...refused?.extra_data,
    ...picked(values, extraFields(category)),
    ...derivedExtra(typed, refused),
    // Only noted here; another write takes them from the warehouse.
    ...(warehouse_usages.length > 0 && { warehouse_usages }),
  }
  return {
    ...picked(values, plainFields(category)),
    // The preselected unit is stored only with a quantity.
    ...(!values.production_quantity && { production_unit: null }),
    ...(refused && isSaleOnly(refused)
      ? repeatedSale(typed, refused)
      : productionOf(typed, refused)),
    ...priceOf(values),
    extra_data: Object.keys(extra).length > 0 ? extra : null,
  }
}

/**
 * Only what was edited. Produced, sold and stored quantity go together, so that they add up even if
 * a colleague has changed one of them.
 */
export function changedRecordBody(typed: Typed, record: DailyRecord) {
  const { category, values, changes } = typed
  const extra = { ...picked(changes, extraFields(category)), ...derivedExtra(typed, record) }
  const { production_unit } = values
  const isFirstHarvest = 'production_quantity' in changes && !record.production_unit
  return {
    ...picked(changes, plainFields(category)),
    ...(isFirstHarvest && production_unit && { production_unit }),
    ...('notes' in changes && { notes: ownNotes(record.notes, changes.notes) }),
    ...(isSplitChanged(values, record, category) && productionOf(typed, record)),
    ...(('sale_price_per_unit' in changes || 'sale_status' in changes) && priceOf(values)),
    ...(Object.keys(extra).length > 0 && {
      extra_data: ownChange(record.extra_data, { ...record.extra_data, ...extra }),
    }),
  }
}
