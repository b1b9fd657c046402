/*
 * Enters, corrects and deletes daily records the way people do through the form, and keeps
 * `farm.entries` in step. `enterDay` stores what was typed beside what `meaningOfDay` makes of it.
 * `correctDay` relies on that: it lays its changes over the typed values and works out the meaning
 * again. `deleteRecord` removes the entry along with the record.
 */
import type { DailyRecord, DailyRecordCategory } from '@/features/farm-records'
import type { DailyRecordForm } from '@/features/projects/daily/form/entry-values'
import { saveDailyForm } from './daily-form'
import type { Farm } from './farm'
import { meaningOfDay, totalOf } from './meanings'

type Typed = Partial<DailyRecordForm>

const priceIn = ({ random }: Farm) => random.one(['0.75', '2.5', '40'])
/**
 * An empty text is a day on which no costs were typed.
 */
const costsIn = ({ random }: Farm) => random.one(['', '12.40', '350'])

/** So much was made, and sold or stored. */
export function madeIn(farm: Farm): [quantity: string, sale: Typed] {
  // What is made also bounds the quantity of a split sale below. The quantity is returned apart
  // from the sale because milk and crops have different fields for it.
  const made = farm.random.between(2, 30)
  const sale_price_per_unit = priceIn(farm)
  const sale = farm.random.one<Typed>([
    { sale_status: 'sold', sale_price_per_unit },
    { sale_status: 'stored' },
    {
      sale_status: 'split',
      sale_quantity: String(farm.random.between(1, made)),
      sale_price_per_unit,
    },
  ])
  return [String(made), sale]
}

export async function enterDay(
  farm: Farm,
  project: string,
  category: DailyRecordCategory,
  typed: Typed,
  item?: string,
) {
  const { random, feedId } = farm
  const warehouse_usages = random.chance(0.2) ? [{ item_id: feedId, label: '', quantity: '2' }] : []
  const day = { ...typed, costs_amount: costsIn(farm), warehouse_usages }
  // The cast expects a day that the form accepts; otherwise `saveDailyForm` returns a message
  // instead of a body.
  const body = saveDailyForm(category, day) as { extra_data: Record<string, unknown> | null }
  const place = { farm_id: farm.id, project_id: project, project_category: category }
  const person = random.one(farm.people)
  const { id: record } = await farm.writeAs(person, 'POST', '/daily-records', { ...place, ...body })
  // The usages are taken from the body, as the form made them, and not from what was typed. The
  // same person sends them, after the record.
  const usages = body.extra_data?.warehouse_usages
  if (usages) await farm.writeAs(person, 'POST', `/farms/${farm.id}/warehouse/use`, { usages })
  farm.entries.add({ project, record, typed: day, category, item, ...meaningOfDay(day) })
  return day
}

/**
 * The place is both the key of the project in `farm` and what decides the category, so the two
 * can't drift apart.
 */
export const harvest = (place: 'field' | 'greenhouse') => (farm: Farm) => {
  const [production_quantity, sale] = madeIn(farm)
  const production_unit = farm.random.one(['كغ', 'طن'])
  const category = place === 'field' ? 'plant' : 'greenhouse'
  return enterDay(farm, farm[place], category, { production_quantity, production_unit, ...sale })
}

export function tendHerd(farm: Farm) {
  const [milk_quantity, sale] = madeIn(farm)
  // The empty choice is a day without a birth or a death.
  const change = farm.random.one([{ birth_id: 'B-7' }, { deaths_count: '2' }, {}])
  return enterDay(farm, farm.herd, 'livestock', { milk_quantity, ...sale, ...change })
}

export async function correctDay(farm: Farm) {
  // Entries without `typed`, such as a cost typed into the greenhouse, have no daily form to
  // correct.
  const entry = farm.pick(({ typed }) => typed)
  if (!entry?.typed) return
  // A stored harvest has no price to correct, so it gets a note instead.
  const isStored = entry.typed.sale_status === 'stored'
  const changes = farm.random.one<Typed>([
    { costs_amount: costsIn(farm) },
    isStored ? { notes: 'نقداً' } : { sale_price_per_unit: priceIn(farm) },
    { sale_status: 'stored' },
    { [entry.category === 'livestock' ? 'milk_quantity' : 'production_quantity']: '40' },
    entry.category === 'livestock'
      ? { deaths_count: '3' }
      : { operations_performed: ['irrigation'] },
  ])
  // The form needs the record as it is stored now, to find out what the correction changes.
  const days = await farm.read<{ records: DailyRecord[] }>(`/daily-records?farm_id=${farm.id}`)
  const record = days.records.find(({ id }) => id === entry.record)
  const body = saveDailyForm(entry.category!, changes, record) as object
  // A correction may repeat what is stored, such as the same costs drawn again. Then there is
  // nothing to send.
  if (Object.keys(body).length > 0)
    await farm.write('PATCH', `/daily-records/${entry.record}`, body)
  // The changes go over all earlier typing: a day sold at 2.5 and corrected to 40 keeps its
  // quantity. The entry is changed in place, so `farm.entries` still holds the same object.
  entry.typed = { ...entry.typed, ...changes }
  return Object.assign(entry, meaningOfDay(entry.typed)).typed
}

export async function deleteRecord(farm: Farm) {
  // Adds up the stock of one item over all entries. If 10 came in and 4 went out, 6 are left: the
  // entry of 10 can't be deleted, while the one of -4 can.
  const leftOf = (item: string) =>
    totalOf(
      [...farm.entries].filter((entry) => entry.item === item),
      'stock',
    )
  // Seedlings that were sold since can't be taken back.
  const entry = farm.pick(
    ({ record, item, stock = 0 }) => record && (!item || stock <= leftOf(item)),
  )
  if (!entry) return
  await farm.write('DELETE', `/daily-records/${entry.record}`)
  // Comes after the write, so a deletion that throws keeps its entry.
  farm.entries.delete(entry)
  return entry.typed ?? entry.record
}
