/*
 * Four forms enter a crop's basic data, its direct cost, single costs and harvests. Each hands
 * CropForm a schema, its empty values and a `change` function that turns what was entered into
 * fields of the crop. FreshForm gives the save an id, wraps the fields with cropChange and sends
 * them through `writes`. As the forms share `writes`, one save disables the buttons of all of
 * them.
 */
import { type ReactNode, useState } from 'react'
import { type FieldValues, useWatch } from 'react-hook-form'
import { z } from 'zod'
import { newWriteKey } from '@/lib/api/write-key'
import { today } from '@/lib/dates'
import { typedNumber } from '@/lib/text/numbers'
import { Button } from '@/ui/button'
import { formatMoney } from '@/ui/format'
import { entriesOf } from '@/ui/forms/entries'
import { FormFields, type FormOptions, FormScope, useRecordForm } from '@/ui/forms/use-record-form'
import { amountText, emptyValues, plainText, wholeNumber } from '@/ui/forms/value-kinds'
import { SideBySide } from '@/ui/layout'
import { Outcome } from '@/ui/figures/outcome'
import {
  type Crop,
  CROP_COST_CATEGORIES,
  CROP_PRODUCTION_UNITS,
  cropChange,
  VEGETABLE_CROP_TYPES,
  withEntry,
} from './crop'
import type { useProjectWrites } from '../use-project-writes'

const { TextEntry, AmountEntry, ChipEntry } = entriesOf<Record<string, string>>()

export type CropFormProps = {
  crop: Crop
  symbol: string
  /** Shared by all forms of a crop, so that the others can't save while one does. */
  writes: ReturnType<typeof useProjectWrites>
}

/**
 * A blank amount comes out as '' rather than undefined or null, so neededAmount has a single value
 * to test for.
 */
const amount = amountText.transform((value) => value ?? '')
/**
 * The check runs on the transformed value, so it refuses '' and nothing else.
 */
const neededAmount = (message: string) => amount.refine((value) => value !== '', message)

/**
 * Crop stores `seedling_count` as text, though it is checked as a whole number: 250 becomes '250'.
 * Without `?? ''` a blank field would be stored as the word "undefined" or "null".
 */
const basics = z.object({
  crop_type: plainText,
  variety: plainText,
  planted_area: amount,
  seedling_count: wholeNumber.transform((count) => String(count ?? '')),
  harvest_frequency: plainText,
})

/**
 * Hands on `changes` alone, so fields that weren't edited stay out of the write. If none was
 * edited the object is empty, and FreshForm then reports success without sending.
 */
export const CropDataForm = ({ crop, writes }: CropFormProps) => (
  <CropForm
    crop={crop}
    writes={writes}
    schema={basics}
    empty={emptyValues(basics)}
    prefill={crop}
    change={({ changes }) => changes}
    saveLabel="حفظ البيانات الأساسية"
    savedMessage="تم حفظ بيانات الخضار"
  >
    <ChipEntry name="crop_type" label="نوع الخضار" options={VEGETABLE_CROP_TYPES} keepsChoice />
    <TextEntry name="variety" label="الصنف / الهجين" placeholder="مثال: ليلى F1، بريما..." />
    <SideBySide>
      <AmountEntry name="planted_area" label="المساحة (دونم)" placeholder="0" />
      <AmountEntry name="seedling_count" label="عدد الشتلات" placeholder="0" />
    </SideBySide>
    <TextEntry
      name="harvest_frequency"
      label="تردد الحصاد"
      placeholder="مثال: يومي، كل يومين، أسبوعي..."
    />
  </CropForm>
)

const directCost = z.object({ direct_cost: neededAmount('اكتب إجمالي التكاليف') })

/**
 * `cost_method` is part of each save, so saving also switches the crop to the direct method, even
 * with the same amount. The date moves only with the amount: saving 500 again as 500 keeps the
 * earlier `direct_cost_date`.
 */
export const DirectCostForm = ({ crop, symbol, writes }: CropFormProps) => (
  <CropForm
    crop={crop}
    writes={writes}
    schema={directCost}
    empty={emptyValues(directCost)}
    prefill={crop}
    change={({ values, changes }) => ({
      cost_method: 'direct',
      ...values,
      ...(changes.direct_cost && { direct_cost_date: today() }),
    })}
    saveLabel="حفظ التكلفة"
    savedMessage="تم حفظ التكلفة"
  >
    <AmountEntry name="direct_cost" label={`إجمالي التكاليف (${symbol})`} placeholder="0.00" />
  </CropForm>
)

const cost = z.object({ category: plainText, amount: neededAmount('اكتب المبلغ') })

/**
 * Has no `prefill`, because each save adds an entry instead of editing one. It also sets the
 * method to detailed, while a stored `direct_cost` stays as it is.
 */
export const CostEntryForm = ({ crop, symbol, writes }: CropFormProps) => (
  <CropForm
    crop={crop}
    writes={writes}
    schema={cost}
    empty={emptyValues(cost, { category: CROP_COST_CATEGORIES[0]!.value })}
    change={({ id, values }) => ({
      cost_method: 'detailed',
      costs: withEntry(crop.costs, { id, date: today(), ...values }),
    })}
    saveLabel="إضافة تكلفة"
  >
    <ChipEntry name="category" label="إضافة تكلفة" options={CROP_COST_CATEGORIES} keepsChoice />
    <AmountEntry name="amount" label={`المبلغ (${symbol})`} />
  </CropForm>
)

/**
 * Only the quantity is required. A harvest without a price is stored with '' and is listed without
 * one in the crops tab.
 */
const production = z.object({
  quantity: neededAmount('اكتب الكمية'),
  price: amount,
  unit: plainText,
})

export const ProductionForm = ({ crop, symbol, writes }: CropFormProps) => (
  <CropForm
    crop={crop}
    writes={writes}
    schema={production}
    empty={emptyValues(production, { unit: CROP_PRODUCTION_UNITS[0]!.value })}
    change={({ id, values }) => ({
      production_entries: withEntry(crop.production_entries, { id, date: today(), ...values }),
    })}
    saveLabel="تسجيل الإنتاج"
    savedMessage="تم تسجيل الإنتاج"
  >
    <SideBySide>
      <AmountEntry name="quantity" label="الكمية" />
      <AmountEntry name="price" label={`السعر للوحدة (${symbol})`} />
    </SideBySide>
    <HarvestTotal symbol={symbol} />
    <ChipEntry name="unit" label="الوحدة" options={CROP_PRODUCTION_UNITS} keepsChoice />
  </CropForm>
)

/**
 * No `control` is passed, so useWatch takes the form from the context, and this must be rendered
 * inside a CropForm. The values are typed with z.input because they are the raw entries, before
 * the schema has transformed them.
 */
function HarvestTotal({ symbol }: { symbol: string }) {
  const [quantity, price] = useWatch<z.input<typeof production>, ['quantity', 'price']>({
    name: ['quantity', 'price'],
  })
  // A quantity of 10 at a price of 50 gives 500.
  const total = typedNumber(quantity) * typedNumber(price)
  // Both 0 and NaN fail this test, so a half-filled form shows no total.
  return total > 0 ? <Outcome text={`الإجمالي: ${formatMoney(total, symbol, 'all')}`} /> : null
}

/**
 * `save` is left out because FreshForm supplies it. `Typed` stands for the raw entries, `Values`
 * for what the schema makes of them.
 */
type FrameProps<Typed extends FieldValues, Values extends FieldValues> = Pick<
  CropFormProps,
  'crop' | 'writes'
> &
  Omit<FormOptions<Typed, Values, unknown>, 'save'> & {
    /** Returns fields to store. `id` is the same when equal values are sent again. */
    change: (entered: { id: string; values: Values; changes: Partial<Values> }) => Crop
    saveLabel: string
    children: ReactNode
  }

/** After each save the form begins anew. */
function CropForm<Typed extends FieldValues, Values extends FieldValues>(
  props: FrameProps<Typed, Values>,
) {
  const [saves, setSaves] = useState(0)
  // A new key discards FreshForm's state along with its ids, so an equal entry made after a
  // successful save gets an id of its own and is listed as a second one. `onSaved` comes after the
  // spread so that it wins over one in `props`.
  return <FreshForm key={saves} {...props} onSaved={() => setSaves(saves + 1)} />
}

function FreshForm<Typed extends FieldValues, Values extends FieldValues>({
  crop,
  writes,
  change,
  saveLabel,
  children,
  ...options
}: FrameProps<Typed, Values>) {
  // An unanswered save may have been stored, so only equal values may reuse its id.
  const [idsByValues] = useState(() => new Map<string, string>())
  const form = useRecordForm({
    ...options,
    invalidTitle: null,
    save: async (values, changes) => {
      // If 300 gets no answer and is sent again, it keeps its id, and withEntry replaces the entry
      // instead of doubling it. Changing it to 350 makes a new id, and going back to 300 finds the
      // first one.
      const id = idsByValues.get(JSON.stringify(values)) ?? newWriteKey()
      // Must come before the write, so that the id is still known if the write fails.
      idsByValues.set(JSON.stringify(values), id)
      const fields = change({ id, values, changes })
      // Without a change nothing is sent, and the form still says that it is saved.
      return Object.keys(fields).length > 0
        ? writes.change(cropChange(crop, fields))
        : { data: null, error: null }
    },
  })
  // `form.saving` affects this form's fields and label, whereas `writes.saving` disables the
  // button during a save by another form too.
  return (
    <FormScope form={form}>
      <FormFields saving={form.saving}>{children}</FormFields>
      <Button
        label={form.saving ? 'جار الحفظ...' : saveLabel}
        disabled={writes.saving}
        onPress={form.submit}
      />
    </FormScope>
  )
}
