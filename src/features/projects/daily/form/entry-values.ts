/*
 * Converts between stored daily records and the text of the entry form, and validates what was
 * typed. `formOf` fills the form from a record. `entrySchema` goes the other way: it clears
 * invalid hidden numbers, parses the text through `fields`, then refuses a split or sale terms
 * that don't fit. From the parsed values, `splitOf` derives the sold and stored quantities and
 * `usagesOf` the supplies used. Edits are judged against `formOf(record)`, so changing how the
 * form is filled also changes what counts as an edit.
 */
import { z } from 'zod'
import {
  type DailyRecord,
  type DailyRecordCategory,
  isQuantityUpdate,
  isSaleOnly,
} from '@/features/farm-records'
import { amountOf, roundQuantity } from '@/lib/amount'
import { typedNumber } from '@/lib/text/numbers'
import {
  amountText,
  emptyValues,
  formValues,
  optionalText,
  requiredText,
  wholeNumber,
} from '@/ui/forms/value-kinds'

/**
 * Counts go on as text after the check. Null is kept apart, because `String(null)` would give the
 * word "null".
 */
const countText = wholeNumber.transform((count) => (count === null ? null : String(count)))
const keys = z.array(z.string())

/**
 * One flat shape serves all categories; `extraFields` tells which fields belong to which. Among
 * the text fields only the date is required here, and rules that involve several fields at once
 * are left to `entrySchema`.
 */
const fields = z.object({
  record_date: requiredText('التاريخ مطلوب'),
  nursery_item_id: optionalText,
  production_quantity: amountText,
  production_unit: optionalText,

  milk_quantity: amountText,
  mother_id: optionalText,
  birth_id: optionalText,
  birth_date: optionalText,
  birth_gender: optionalText,
  birth_status: optionalText,
  birth_transferred_to_sale: z.boolean(),
  birth_transfer_date: optionalText,
  birth_sale_price: amountText,
  deaths_count: countText,
  deaths_reason: optionalText,
  feed_type: optionalText,
  feed_quantity: amountText,
  treatment_notes: optionalText,
  treatment_animal_ids: keys,
  vaccination_type: optionalText,
  vaccine_animal_ids: keys,

  egg_count: countText,
  birds_count: countText,
  hatch_batch_id: optionalText,
  hatch_count: countText,
  hatch_healthy_count: countText,
  hatch_dead_count: countText,

  hive_count: countText,
  honey_quantity: amountText,
  hive_feeding: optionalText,
  hive_split_count: countText,
  hive_split_colony_id: optionalText,
  colony_added_count: countText,
  colony_added_id: optionalText,
  colony_added_source: optionalText,
  queen_status: optionalText,
  hive_inspection: optionalText,

  operations_performed: keys,
  costs_amount: amountText,
  costs_notes: optionalText,
  sale_status: z.enum(['sold', 'stored', 'split']),
  sale_quantity: amountText,
  sale_price_per_unit: amountText,
  buyer_name: optionalText,
  warehouse_usages: z.array(
    z.object({ item_id: z.string(), label: z.string(), quantity: amountText }),
  ),
  notes: optionalText,
})

/**
 * The form holds the schema's input, what was typed, while the checks and calculations below work
 * on its output. Both types come from `fields`, so a field added there reaches them and `Field`
 * too.
 */
export type DailyRecordForm = z.input<typeof fields>
export type EntryValues = z.output<typeof fields>
export type Field = keyof EntryValues

/**
 * Besides being the start of a new form, this is the baseline for `formOf`, which uses the type of
 * each default to judge stored extras, and for `invalidTerms`, which compares new sale terms with
 * it.
 */
export const EMPTY_DAILY_FORM = emptyValues(fields, {
  sale_status: 'sold',
  colony_added_source: 'swarm',
})

/** The fields that a record of each category keeps in its `extra_data`. */
const EXTRA_FIELDS: Partial<Record<DailyRecordCategory, Field[]>> = {
  livestock: [
    'milk_quantity',
    'birth_date',
    'birth_id',
    'birth_gender',
    'birth_status',
    'mother_id',
    'birth_transferred_to_sale',
    'birth_transfer_date',
    'birth_sale_price',
    'deaths_count',
    'deaths_reason',
    'treatment_notes',
    'treatment_animal_ids',
    'vaccination_type',
    'vaccine_animal_ids',
    'feed_type',
    'feed_quantity',
  ],
  poultry: [
    'egg_count',
    'birds_count',
    'deaths_count',
    'feed_quantity',
    'feed_type',
    'hatch_count',
    'hatch_healthy_count',
    'hatch_dead_count',
    'hatch_batch_id',
  ],
  apiary: [
    'hive_count',
    'honey_quantity',
    'hive_inspection',
    'hive_feeding',
    'hive_split_count',
    'hive_split_colony_id',
    'colony_added_count',
    'colony_added_id',
    'colony_added_source',
    'queen_status',
  ],
  nursery: ['nursery_item_id'],
}

/**
 * A category without an entry gives an empty list, so `formOf` then copies nothing from
 * `extra_data`.
 */
export const extraFields = (category: DailyRecordCategory) => EXTRA_FIELDS[category] ?? []

/** The field with the quantity to sell or to store; for a herd that is its milk. */
export const quantityField = (category: DailyRecordCategory) =>
  category === 'livestock' ? 'milk_quantity' : 'production_quantity'

const USUAL_UNITS: Partial<Record<DailyRecordCategory, string>> = {
  poultry: 'بيضة',
  nursery: 'شتلة',
}

/** The unit of a new harvest, unless somebody types another. */
export const usualUnit = (category: DailyRecordCategory) => USUAL_UNITS[category] ?? 'كجم'

export function formOf(record: DailyRecord, category: DailyRecordCategory) {
  const { extra_data: extra, sale_status: status } = record
  // Extras are loosely typed, so each is matched with its default first. Where the form holds
  // text, the stored value is passed on whatever its type, because a number can still become text.
  // For other fields the types must agree: a flag that is missing from the record is left out and
  // keeps its default.
  const fitting = extraFields(category).filter((name) => {
    const empty = EMPTY_DAILY_FORM[name]
    return typeof empty === 'string' || typeof empty === typeof extra[name]
  })
  // The order of the spreads matters, because later ones win: extras replace columns of the same
  // name, and the fallbacks for milk, unit and sale replace both.
  return formValues(EMPTY_DAILY_FORM, {
    ...record,
    ...Object.fromEntries(fitting.map((name) => [name, extra[name]])),
    // A herd's yield may be stored as `production_quantity` only; a changed split must not clear it.
    ...(category === 'livestock' &&
      !isQuantityUpdate(record) && {
        milk_quantity: extra.milk_quantity ?? record.production_quantity,
      }),
    // The usual unit is preselected, but not given to a quantity that was stored without any.
    ...(!record.production_unit &&
      !amountOf(record.production_quantity) &&
      !isSaleOnly(record) && { production_unit: usualUnit(category) }),
    sale_status: status === 'stored' || status === 'split' ? status : 'sold',
    // For a full sale it equals the production, and would remain when that is cleared.
    sale_quantity: status === 'split' || isSaleOnly(record) ? record.sale_quantity : null,
  })
}

/** Clears invalid numbers in hidden fields, because nobody could correct them there. */
function withoutInvalidHidden(form: DailyRecordForm) {
  // True means that the form doesn't show the field now. The conditions must agree with those for
  // showing it, as in `SaleSection`: otherwise a visible typing error would be wiped silently, or
  // an invisible one would block the form.
  const hidden = {
    sale_quantity: form.sale_status !== 'split',
    sale_price_per_unit: form.sale_status === 'stored',
    birth_sale_price: !form.birth_transferred_to_sale,
  }
  // Just the values that `amountText` rejects are cleared. A valid price stays in the form while
  // "stored" hides it.
  const invalid = (Object.keys(hidden) as (keyof typeof hidden)[]).filter(
    (name) => hidden[name] && !amountText.safeParse(form[name]).success,
  )
  return { ...form, ...Object.fromEntries(invalid.map((name) => [name, ''])) }
}

/**
 * What the checks need to know besides the typed values. An `origin` without `isEdit` means that a
 * new record starts from an old one; the checks then treat it as new, except that a sale-only
 * origin still lifts the need for production.
 */
export type Entry = {
  category: DailyRecordCategory
  /** The record that the form was filled from. */
  origin?: DailyRecord
  /** Whether that record is being changed; otherwise a new one is made. */
  isEdit: boolean
  /**
   * If true, production above zero needs a chosen `nursery_item_id`.
   */
  hasNurseryItems: boolean
}

/** The day's production, divided into sold and stored as chosen in the form. */
export function splitOf(values: EntryValues, category: DailyRecordCategory) {
  const { sale_status } = values
  const production_quantity = values[quantityField(category)]
  const made = amountOf(production_quantity)
  // What isn't sold is stored. With 10 made and 4 typed as sold, "split" gives "4" and "6", "sold"
  // gives "10" and null, and "stored" gives null and "10".
  const sold = { sold: made, stored: 0, split: amountOf(values.sale_quantity) }[sale_status]
  // Zero becomes null, and so does a negative rest: selling 12 of 10 gives no stored quantity
  // instead of "-2".
  const written = (quantity: number) => (quantity > 0 ? String(quantity) : null)
  return {
    production_quantity,
    sale_status,
    sale_quantity: written(sold),
    stored_quantity: written(roundQuantity(made - sold)),
  }
}

/** Whether an edit changes how much was produced, sold or stored. */
export function isSplitChanged(
  values: EntryValues,
  record: DailyRecord,
  category: DailyRecordCategory,
) {
  // A record that only sells counts as unchanged, so `entrySchema` doesn't apply the split rules
  // to its edits.
  if (isSaleOnly(record)) return false
  // The comparison is with the form as it was first filled, not with the raw record. A full sale
  // of 10 is filled with a blank sale quantity, so comparing that blank with the stored 10 would
  // report a change nobody made.
  const before = formOf(record, category)
  const isChanged = (
    name: 'sale_quantity' | 'sale_price_per_unit' | ReturnType<typeof quantityField>,
  ) => typedNumber(before[name]) !== amountOf(values[name])
  if (before.sale_status !== values.sale_status) return true
  if (isChanged(quantityField(category)) || isChanged('sale_quantity')) return true
  // The form preselects «sold» for unsold production. That alone sells nothing; a new price or buyer does.
  const sold = amountOf(splitOf(values, category).sale_quantity)
  // The parsed buyer can be null, which must equal the blank text of the form.
  const hasTerms =
    isChanged('sale_price_per_unit') || before.buyer_name.trim() !== (values.buyer_name ?? '')
  // If 10 were produced and none sold, the form already says "sold", so adding a buyer now sells
  // 10 where 0 were sold: a change. If the record had already sold those 10, a new price leaves
  // the split as it was.
  return hasTerms && sold > 0 && sold !== amountOf(record.sale_quantity)
}

/**
 * The field that shows the message, and the message.
 */
type Invalid = [Field, string]

const NOTHING_MADE = 'يجب إدخال كمية الإنتاج أكبر من صفر لتوزيعها بين البيع والتخزين'
const ANIMALS_ELSEWHERE =
  'أدخل كمية الإنتاج المباعة. أما الحيوانات فتُباع من «بيع من القطيع»، والمسجَّلة منها من سجلها'

/**
 * Returns the first problem found, or nothing if the quantities fit together. Quantity messages go
 * to the category's own quantity field, which is the milk for livestock.
 */
function invalidSplit(values: EntryValues, entry: Entry): Invalid | undefined {
  const field = quantityField(entry.category)
  const [made, sold] = [amountOf(values[field]), amountOf(values.sale_quantity)]
  if (entry.hasNurseryItems && made > 0 && !values.nursery_item_id)
    return [
      'nursery_item_id',
      'يرجى اختيار الصنف (الشتلة) من القائمة أعلاه لتحديث المخزون بشكل صحيح',
    ]
  if (made === 0 && sold > 0) return [field, NOTHING_MADE]
  // Both parts of a split must be above zero. Of 10 made, 4 sold is accepted, while 0 and 10 are
  // refused, as those are what "stored" and "sold" stand for.
  if (made > 0 && values.sale_status === 'split' && (sold === 0 || sold >= made))
    return ['sale_quantity', 'في حالة "بيع + تخزين" يجب أن تكون الكمية المباعة بين 0 وكامل الإنتاج']
}

/** Refuses a new price or buyer without a quantity, because no total counts such a sale. */
function invalidTerms(
  values: EntryValues,
  { category, origin, isEdit }: Entry,
): Invalid | undefined {
  const { sale_status, buyer_name } = values
  const field = quantityField(category)
  // Nothing to refuse if all is stored, if there is a quantity for the terms to apply to, or if
  // the record began as a pure sale, which has no production.
  if (sale_status === 'stored' || amountOf(values[field]) > 0 || isSaleOnly(origin)) return
  const stored = isEdit && origin && formOf(origin, category)
  // Terms that an edited record already had are tolerated while its status stays the same. With a
  // stored price of 5 and no production, 5 passes and 6 is refused. After a change of status the
  // comparison is with the empty form, so the 5 counts as new too.
  const before = stored && stored.sale_status === sale_status ? stored : EMPTY_DAILY_FORM
  const price = amountOf(values.sale_price_per_unit)
  const isNewPrice = price > 0 && price !== typedNumber(before.sale_price_per_unit)
  const isNewBuyer = !!buyer_name && buyer_name !== before.buyer_name.trim()
  if (isNewPrice || isNewBuyer)
    return [field, category === 'livestock' ? ANIMALS_ELSEWHERE : NOTHING_MADE]
}

/**
 * Builds the schema for one entry. `custom` without a check accepts anything and just supplies the
 * type; the real parsing happens in `fields`. Clearing hidden numbers has to come before it, or
 * they would already have failed.
 */
export const entrySchema = (entry: Entry) =>
  z
    .custom<DailyRecordForm>()
    .transform(withoutInvalidHidden)
    .pipe(fields)
    .superRefine((values, context) => {
      const { category, origin, isEdit } = entry
      // An edit is checked only if it changes the split, so the notes of a record can be corrected
      // even if its stored quantities would be refused today. A new record is checked unless its
      // origin is sale-only.
      const checksSplit =
        origin && isEdit ? isSplitChanged(values, origin, category) : !isSaleOnly(origin)
      // At most one issue is reported. The terms are examined when the split was skipped or found
      // valid.
      const invalid = (checksSplit && invalidSplit(values, entry)) || invalidTerms(values, entry)
      if (invalid) context.addIssue({ code: 'custom', path: [invalid[0]], message: invalid[1] })
    })

/**
 * A supply that was picked but left without a quantity is dropped: "2" of one item and a blank for
 * another give one usage of 2. The label was needed for the form alone and isn't passed on.
 */
export const usagesOf = ({ warehouse_usages }: EntryValues) =>
  warehouse_usages
    .map(({ item_id, quantity }) => ({ item_id, quantity_used: amountOf(quantity) }))
    .filter(({ quantity_used }) => quantity_used > 0)
