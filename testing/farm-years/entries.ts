/*
 * Makes the random writes of a simulated farm and works out by hand what each should do to its
 * figures. Each function draws values from the farm's own random source or picks an earlier entry,
 * and returns the request without sending it, or undefined if nothing fits. The sender then either
 * records `means` as a new entry or calls `after`, which adds, alters or removes entries once the
 * server has answered. So `farm.entries` is the shared ledger: later writes choose from it, and
 * the expected totals are its sums.
 */
import {
  type DailyRecord,
  type DailyRecordCategory,
  type FarmProject,
  type ProjectSummary,
  summaryOf,
} from '@/features/farm-records'
import type { DailyRecordForm } from '@/features/projects/daily/form/entry-values'
import { type Crop, cropChange, withEntry } from '@/features/projects/crops/crop'
import { projectChanges } from '@/features/projects/forms/project-values'
import type { ProjectInventory } from '@/features/stock/stock-rows'
import { amountOf, sumOf } from '@/lib/amount'
import { newWriteKey } from '@/lib/api/write-key'
import { today } from '@/lib/dates'
import { applyChanges } from '@/lib/own-changes'
import { BUILDING } from './building'
import { saveDailyForm } from './daily-form'
import type { Entry, Farm, Write } from './farm'

type Typed = Partial<DailyRecordForm>

/** What a daily record means for the farm, by the values in its form. */
function meaningOf(typed: Typed): Entry {
  // An empty or missing field counts as 0; Number(undefined) alone would be NaN and spoil every
  // sum after it.
  const number = (text?: string) => Number(text || 0)
  const produced = number(typed.production_quantity) || number(typed.milk_quantity)
  // How much of the day's harvest was sold follows from the status, so a price or a sale quantity
  // left over in the form has no effect on a day that was stored.
  const sold = { sold: produced, stored: 0, split: number(typed.sale_quantity) }[typed.sale_status!]
  // With 20 made, a split sale of 5 at 2.5 gives revenue 12.5 and leaves 15 for the store. A birth
  // counts as one animal, and deaths are subtracted, so two deaths give -2.
  return {
    revenue: sold * number(typed.sale_price_per_unit),
    costs: number(typed.costs_amount),
    produced,
    stock: produced - sold,
    unit: typed.milk_quantity ? 'لتر' : typed.nursery_item_id ? 'شتلة' : typed.production_unit,
    bags: sumOf(typed.warehouse_usages ?? [], ({ quantity }) => quantity),
    animals: (typed.birth_id ? 1 : 0) - number(typed.deaths_count),
  }
}

/**
 * Prices are text because they stand for what is typed into the form's fields.
 */
const PRICES = ['0.75', '2.5', '40']
/** A dinar has a thousand fils. */
const costsOn = ({ currency, random }: Farm) =>
  random.one(['', currency === 'KWD' ? '12.375' : '12.40', '350'])

/**
 * Makes a daily record for one project. The meaning is worked out from the typed values and not
 * from the body that `saveDailyForm` makes of them, so an error in that conversion shows up as a
 * difference.
 */
function workDay(farm: Farm, place: string, category: DailyRecordCategory, typed: Typed): Write {
  const { random, feed } = farm
  const made = random.between(2, 30)
  const sale_price_per_unit = random.one(PRICES)
  // At most what was made, so a split sale can't leave a negative stock for the day.
  const sale_quantity = String(random.between(1, made))
  // The caller's values are spread last and win over the random ones.
  const day: Typed = {
    [category === 'livestock' ? 'milk_quantity' : 'production_quantity']: String(made),
    ...random.one<Typed>([
      { sale_status: 'sold', sale_price_per_unit },
      { sale_status: 'stored' },
      { sale_status: 'split', sale_price_per_unit, sale_quantity },
    ]),
    costs_amount: costsOn(farm),
    warehouse_usages: random.chance(0.2) ? [{ item_id: feed, label: '', quantity: '2' }] : [],
    ...typed,
  }
  const body = saveDailyForm(category, day) as { extra_data: Record<string, unknown> | null }
  // Bags used on the day need a second write to the warehouse, which is sent after the record
  // itself. It takes its list from the saved body, so both writes name the same supplies.
  const usages = body.extra_data?.warehouse_usages
  return {
    path: '/daily-records',
    body: { farm_id: farm.id, project_id: place, project_category: category, ...body },
    means: {
      project: place,
      typed: day,
      category,
      item: day.nursery_item_id,
      ...meaningOf(day),
    },
    ...(!!usages && { follows: { path: `/farms/${farm.id}/warehouse/use`, body: { usages } } }),
  }
}

/**
 * Corrects one random part of an earlier daily record. The form is saved with the changes and the
 * record as the server now holds it, while the expected figures come from the old typed values
 * with the changes laid over them.
 */
async function correctDay(farm: Farm): Promise<Write | undefined> {
  const entry = farm.pick(({ typed }) => typed)
  if (!entry?.typed) return
  const isHerd = entry.category === 'livestock'
  const changes = farm.random.one<Typed>([
    { costs_amount: costsOn(farm) },
    { sale_status: 'stored' },
    { sale_status: 'sold', sale_price_per_unit: farm.random.one(PRICES) },
    isHerd ? { milk_quantity: '40', deaths_count: '3' } : { production_quantity: '40' },
  ])
  const days = await farm.read<{ records: DailyRecord[] }>(`/daily-records?farm_id=${farm.id}`)
  const record = days.records.find(({ id }) => id === entry.record)
  // Only the changed fields are replaced: a split day of 20 with 5 sold that is corrected to 40
  // still has 5 sold, and its stock becomes 35.
  const typed = { ...entry.typed, ...changes }
  return {
    method: 'PATCH',
    path: `/daily-records/${entry.record}`,
    body: { notes: 'صُحح', ...(saveDailyForm(entry.category!, changes, record) as object) },
    // The entry is altered in place, so it keeps its project, item and record. Once the herd has
    // been counted, that count already covers this day, so its animals stay 0 even if the
    // correction says that 3 died.
    after: () =>
      Object.assign(entry, { typed, ...meaningOf(typed), ...(entry.isCounted && { animals: 0 }) }),
  }
}

/**
 * Without an item this finds all entries that concern no item, so callers check for one first.
 */
const about = (farm: Farm, item?: string) => [...farm.entries].filter((one) => one.item === item)
/**
 * An item's stock is the sum over its entries: 100 bought, 20 grown and 30 sold leave 90.
 */
const leftOf = (farm: Farm, item?: string) => sumOf(about(farm, item), ({ stock }) => stock)
const isSold = (farm: Farm, item?: string) => about(farm, item).some(({ revenue }) => revenue)

/**
 * Deletes a record whose stock can still be taken back. If 20 seedlings were grown and only 15 of
 * the item are left, that record isn't picked; a sale has negative stock and passes.
 */
function deleteRecord(farm: Farm): Write | undefined {
  // The record of grown seedlings can't be deleted once they are sold.
  const entry = farm.pick(
    ({ record, item, stock = 0 }) => record && (!item || stock <= leftOf(farm, item)),
  )
  return (
    entry && {
      method: 'DELETE',
      path: `/daily-records/${entry.record}`,
      after: () => {
        // The entry that replaces it has no project, money or record, so it counts in the
        // warehouse's sum alone and can't be picked for deletion again.
        farm.entries.delete(entry)
        // The supplies that it used stay used.
        farm.entries.add({ bags: entry.bags })
      },
    }
  )
}

/**
 * Sells one unit of the first suitable row in the store. Nursery items are left out here because
 * they are sold through their own path.
 */
async function sellStored(farm: Farm): Promise<Write | undefined> {
  const path = `/farm-history/${farm.id}/inventory`
  const { items } = await farm.read<{ items: ProjectInventory[] }>(path)
  const row = items.find(
    (one) => !one.nursery_item_id && !one.is_stale && amountOf(one.current_stock) > 0,
  )
  if (!row) return
  // The unit comes from the row itself, because expected stock is added up per unit and the -1
  // must land beside the harvest that it reduces.
  const { id: inventory_id, farm_id, project_id, stock_unit } = row
  const sale = { sale_quantity: 1, sale_price_per_unit: 7, record_date: today() }
  return {
    path: '/sell-from-storage',
    body: { farm_id, project_id, inventory_id, ...sale },
    means: { project: project_id, revenue: 7, stock: -1, unit: stock_unit! },
  }
}

function enterGeneral({ id: farm_id, random }: Farm): Write {
  // Quarters from 0.25 to 225 are exact in binary, so adding them up brings no rounding error.
  const [kind, amount] = [random.one(['cost', 'revenue']), random.between(1, 900) / 4]
  return {
    path: '/general-daily-entry',
    body: { farm_id, kind, amount, note: 'كهرباء', date: today() },
    means: { [kind === 'cost' ? 'costs' : 'revenue']: amount },
  }
}

/**
 * The price is for the whole sale and not for each animal: 3 ewes bring 400 and take 3 from the
 * herd.
 */
function sellAnimals({ id, herd: project, random }: Farm): Write {
  const [count, price] = [random.between(1, 4), 400]
  return {
    path: `/farms/${id}/projects/${project}/livestock-sale`,
    body: { sale_type: 'ewe', count, price, date: today() },
    means: { project, revenue: price, animals: -count },
  }
}

/** Adds a cost or a harvest to those typed into the greenhouse itself, as its forms do. */
async function typeIntoCrop({ id, greenhouse: project, random, read }: Farm): Promise<Write> {
  const { projects } = await read<{ projects: FarmProject[] }>(`/farms/${id}`)
  // The crop is copied, so the changes can be worked out against the data as it was read.
  const crop: Crop = { ...projects.find((one) => one.id === project)!.data }
  const [costs, quantity] = [random.between(1, 900) / 4, random.between(1, 90)]
  const price = random.one(['', '2.5'])
  const entry = { id: newWriteKey(), date: today() }
  const cost = { ...entry, category: 'أسمدة', amount: String(costs) }
  // The unit is typed in one spelling and expected in another; both pass through `plainUnit`
  // before they are compared, and must come out alike. An empty price makes the revenue 0, while
  // 90 at 2.5 bring 225. The meaning has no stock, as such a harvest isn't expected in the store.
  const harvest = { ...entry, unit: 'كجم', quantity: String(quantity), price }
  // Each choice pairs the changed key of the crop with its meaning, so the two can't be drawn
  // apart.
  const [keys, means] = random.one<[Crop, Entry]>([
    [{ costs: withEntry(crop.costs, cost) }, { costs }],
    [
      { production_entries: withEntry(crop.production_entries, harvest) },
      { revenue: quantity * Number(price), produced: quantity, unit: 'كغ' },
    ],
  ])
  // The sender puts the answer's id into `record` unless `means` overrides it. Here that id
  // wouldn't be a daily record's, and `deleteRecord` would later try to delete it as one, hence
  // the explicit undefined.
  return {
    method: 'PATCH',
    path: `/farms/${id}/projects/${project}`,
    body: applyChanges<{ data: object }>(cropChange(crop, keys), { data: crop }),
    means: { project, ...means, record: undefined },
  }
}

/** What a deleted project has cost and sold counts again once it is restored. */
const deleteField = (farm: Farm): Write | undefined =>
  farm.bin
    ? undefined
    : {
        method: 'DELETE',
        path: `/farms/${farm.id}/projects/${farm.field}`,
        // The project's entries move from the ledger to the bin, so no total counts them and no
        // other write can pick them while the project is deleted.
        after() {
          farm.bin = [...farm.entries].filter(({ project }) => project === farm.field)
          farm.bin.forEach((entry) => farm.entries.delete(entry))
        },
      }

const restoreField = (farm: Farm): Write => ({
  path: '/trash/restore',
  body: { type: 'farm_projects', id: farm.field },
  needsAdmin: true,
  // The same entry objects return, with their records and typed values, and can be corrected
  // again. The bin must become undefined and not an empty list, which would still count as
  // deleted.
  after() {
    farm.bin?.forEach((entry) => farm.entries.add(entry))
    farm.bin = undefined
  },
})

/**
 * Work in a deleted field is impossible, so this restores it instead; `deleteField` does nothing
 * until then.
 */
const workInField = (farm: Farm) =>
  farm.bin
    ? restoreField(farm)
    : workDay(farm, farm.field, 'plant', { production_unit: farm.random.one(['كغ', 'طن']) })

function enterLambs({ id, herd: project, entries, random }: Farm): Write {
  const animals = random.between(1, 4)
  return {
    path: `/farms/${id}/projects/${project}/births`,
    body: { birth_date: today(), live_count: animals },
    // The entry is added here and not through `means`, because the id in the answer is the birth's
    // and would otherwise be stored as a daily record's.
    after: (birth) => entries.add({ project, animals, birth }),
  }
}

/** The register only says which lambs died: their number is entered in the daily log. */
function loseLambs({ id, herd, pick, random }: Farm): Write | undefined {
  const entry = pick(({ birth }) => birth)
  return (
    entry && {
      method: 'PATCH',
      path: `/farms/${id}/projects/${herd}/births/${entry.birth}`,
      body: random.one<object>([{ status: 'dead' }, { live_count: 0, dead_count: entry.animals }]),
      // The lambs stay in the expected number, as the register's change must not alter the herd.
      // Without its birth the entry can't be picked to lose lambs or to be deleted a second time.
      after: () => Object.assign(entry, { birth: undefined }),
    }
  )
}

/** A birth that was entered by mistake. */
function deleteBirth({ id, herd, pick, entries }: Farm): Write | undefined {
  const entry = pick(({ birth }) => birth)
  return (
    entry && {
      method: 'DELETE',
      path: `/farms/${id}/projects/${herd}/births/${entry.birth}`,
      // The whole entry goes, and its lambs with it: a herd of 303 with 3 entered by mistake is
      // 300 again.
      after: () => entries.delete(entry),
    }
  )
}

/** Enters the right number of animals, which must change no figure. */
async function countAnimals(farm: Farm): Promise<Write> {
  const { projects } = await farm.read<{ projects: FarmProject[] }>(`/farms/${farm.id}`)
  const sums = await farm.read<ProjectSummary[]>(`/farm-history/${farm.id}/project-summaries`)
  const herd = projects.find(({ id }) => id === farm.herd)!
  // The number sent is what the entries already add up to, for example 300 + 3 born - 2 dead =
  // 301.
  const quantity = sumOf([...farm.entries], ({ animals }) => animals)
  const { recount } = projectChanges(herd, { quantity }, summaryOf(herd, sums))
  return {
    method: 'PATCH',
    path: `/farms/${farm.id}/projects/${farm.herd}`,
    body: recount!({ ...herd, data: herd.data ?? {} }),
    // The count replaces all earlier changes of the herd: their animals become 0 and one new entry
    // carries the 301. Births are forgotten too, since deleting one later would take its lambs off
    // twice. The new entry is added after the loop, which would otherwise set it to 0 as well.
    after() {
      const counted = { animals: 0, birth: undefined, isCounted: true }
      for (const entry of farm.entries)
        if (entry.project === farm.herd) Object.assign(entry, counted)
      farm.entries.add({ project: farm.herd, animals: quantity })
    },
  }
}

function addItem({ id: farm_id, nursery: project, entries, random }: Farm): Write {
  const [count, price] = [random.between(50, 200), random.one([0.5, 5, 50])]
  const name = `ورد ${count}`
  // 120 seedlings at 0.5 give a stock of 120 and costs of 60.
  const meaning = { project, unit: 'شتلة', stock: count, costs: count * price }
  return {
    path: '/nursery/items',
    body: { farm_id, project_id: project, name, category: 'tree', count, cost_price: price },
    // The answer's id is the item's, so the entry is added here with `item` set. Having no
    // `record`, it is never offered to `deleteRecord`.
    after: (item) => entries.add({ ...meaning, item, bought: { name, count, price } }),
  }
}

type Purchase = Entry & Required<Pick<Entry, 'item' | 'bought'>>

/** Makes a write about one of the nursery's items, or adds an item if there is none. */
const withItem = (writeAbout: (farm: Farm, purchase: Purchase) => Write) => (farm: Farm) => {
  // Only an item's first entry has `bought`, so each item is offered once however many entries it
  // has. The check also justifies the cast below.
  const purchase = farm.pick(({ item, bought }) => item && bought)
  return purchase ? writeAbout(farm, purchase as Purchase) : addItem(farm)
}

/**
 * Grown seedlings count as produced and as stock. The entry keeps the answer's id as its record,
 * so it may be deleted later.
 */
const growSeedlings = withItem(({ nursery, random }, { item }) => {
  const [grown, costs] = [random.between(1, 50), random.one([0, 12.4])]
  return {
    path: `/nursery/items/${item}/restock`,
    body: { quantity_added: grown, cost_amount: costs, notes: '', record_date: today() },
    means: { project: nursery, item, unit: 'شتلة', produced: grown, stock: grown, costs },
  }
})

const sellSeedlings = withItem((farm, { item }) => {
  // No more is sold than is left: a draw of 30 with 12 left sells 12 for 30. With none left an
  // item is added instead, so the step still enters something.
  const sold = Math.min(farm.random.between(1, 30), leftOf(farm, item))
  if (sold === 0) return addItem(farm)
  return {
    path: `/nursery/items/${item}/sell`,
    body: { quantity_sold: sold, sale_price_per_unit: 2.5, sold_at: today() },
    means: { project: farm.nursery, item, unit: 'شتلة', stock: -sold, revenue: sold * 2.5 },
  }
})

/** An item's cost follows its corrected price, and until the first sale also its corrected number. */
const correctItem = withItem((farm, purchase) => {
  const { item, bought } = purchase
  const more = farm.random.between(0, 10)
  // The corrected number is what stands there now, not what was once bought. With 100 bought, 30
  // sold and 7 more, 77 is sent.
  const count = leftOf(farm, item) + more
  const body = farm.random.one<{ count?: number; cost_price?: number }>([
    { cost_price: 5 },
    { count },
  ])
  return {
    method: 'PATCH',
    path: `/nursery/items/${item}`,
    body,
    after() {
      if (body.cost_price) bought.price = body.cost_price
      else {
        // The difference goes to the first entry, so the item's entries again add up to the number
        // sent.
        purchase.stock! += more
        if (!isSold(farm, item)) bought.count += more
      }
      // Costs of seedlings grown later are in their own entries and stay out of this product.
      purchase.costs = bought.count * bought.price
    },
  }
})

/** An item of which nothing was sold was entered by mistake, so its cost goes with it. */
const deleteItem = withItem((farm, purchase) => ({
  method: 'DELETE',
  path: `/nursery/items/${purchase.item}`,
  after() {
    // This must be asked before the loop below clears `item`, after which the item's sales could
    // no longer be found.
    if (!isSold(farm, purchase.item)) farm.entries.delete(purchase)
    // Money and harvest stay, but nothing is left in the store. Clearing `typed` keeps
    // `correctDay` from working out a stock again for an item that is gone.
    for (const entry of about(farm, purchase.item))
      Object.assign(entry, { stock: 0, item: undefined, typed: undefined })
  },
}))

/** All that people may enter on a farm. */
export const ENTRIES: ((farm: Farm) => Write | undefined | Promise<Write | undefined>)[] = [
  workInField,
  (farm) => workDay(farm, farm.greenhouse, 'greenhouse', { production_unit: 'كغ' }),
  (farm) =>
    workDay(farm, farm.herd, 'livestock', {
      birth_id: farm.random.one(['', `B-${farm.entries.size}`]),
    }),
  (farm) => workDay(farm, farm.herd, 'livestock', { deaths_count: '2' }),
  // The form fills in the item's name as the unit.
  withItem((farm, { item, bought: { name } }) =>
    workDay(farm, farm.nursery, 'nursery', { nursery_item_id: item, production_unit: name }),
  ),
  ...[correctDay, deleteRecord, sellStored, enterGeneral, typeIntoCrop, deleteField],
  ...[sellAnimals, enterLambs, loseLambs, deleteBirth, countAnimals],
  ...[addItem, growSeedlings, sellSeedlings, correctItem, deleteItem],
  ...BUILDING,
]
