/*
 * Enters, corrects, sells and deletes the nursery's items, sending each write itself and updating
 * the farm's entries after the answer. Each action but `addItem` goes through `ofItem`, which
 * picks an item by its purchase entry or adds one if there is none. What is left of an item and
 * whether it was sold are worked out from its entries, so these must be changed only after the
 * write has succeeded.
 */
import { today } from '@/lib/dates'
import { enterDay, madeIn } from './daily-work'
import type { Entry, Farm } from './farm'
import { totalOf } from './meanings'

const about = (farm: Farm, item: string) => [...farm.entries].filter((entry) => entry.item === item)

const leftOf = (farm: Farm, item: string) => totalOf(about(farm, item), 'stock')

const isSold = (farm: Farm, item: string) => totalOf(about(farm, item), 'revenue') > 0

export async function addItem(farm: Farm) {
  const [count, price] = [farm.random.between(50, 200), farm.random.one([0.5, 5, 50])]
  const item = { name: `ورد ${count}`, category: 'ornamental', count, cost_price: price }
  const place = { farm_id: farm.id, project_id: farm.nursery }
  const { id } = await farm.write('POST', '/nursery/items', { ...place, ...item })
  enter(farm, id, { stock: count, costs: count * price, bought: { name: item.name, count, price } })
  return `${count} at ${price}`
}

/**
 * The meaning is spread last, so a caller may override the project, item or unit.
 */
const enter = (farm: Farm, item: string, meaning: Entry) =>
  farm.entries.add({ project: farm.nursery, item, unit: 'شتلة', ...meaning })

type Purchase = Entry & Required<Pick<Entry, 'item' | 'bought'>>

/** Concerns an item of the nursery; without any, one is added. */
const ofItem = (happen: (farm: Farm, purchase: Purchase) => Promise<unknown>) => (farm: Farm) => {
  // The purchase is the only entry with `bought`, so each item has one chance to be picked.
  const purchase = farm.pick(({ item, bought }) => item && bought)
  return purchase ? happen(farm, purchase as Purchase) : addItem(farm)
}

/** What it cost follows the price, and the number until something is sold. */
export const correctItem = ofItem(async (farm, purchase) => {
  const { item, bought } = purchase
  const more = farm.random.between(-5, 10)
  const left = leftOf(farm, item)
  // The number can't fall below 0: with 3 left and a change of -5, 0 is sent.
  const change = farm.random.one([{ cost_price: 5 }, { count: Math.max(0, left + more) }])
  await farm.write('PATCH', `/nursery/items/${item}`, change)
  if (change.cost_price) bought.price = change.cost_price
  else {
    // Taken from the number sent and not from `more`, since the limit at 0 may have cut it: here
    // it is -3 and not -5.
    const gained = change.count! - left
    purchase.stock! += gained
    if (!isSold(farm, item)) bought.count += gained
  }
  purchase.costs = bought.count * bought.price
  return change
})

/** One that was sold has cost what it cost; another was entered by mistake. */
export const deleteItem = ofItem(async (farm, purchase) => {
  const { item } = purchase
  await farm.write('DELETE', `/nursery/items/${item}`)
  // Must come before the loop, which removes the `item` by which sales are found.
  if (!isSold(farm, item)) farm.entries.delete(purchase)
  // The remaining entries keep their money but hold no stock and can't be picked as an item again.
  for (const entry of about(farm, item))
    Object.assign(entry, { stock: 0, item: undefined, typed: undefined })
  return purchase.bought.name
})

export const growSeedlings = ofItem(async (farm, { item }) => {
  const [grown, costs] = [farm.random.between(1, 50), farm.random.one([0, 12.4])]
  const entry = { quantity_added: grown, cost_amount: costs, notes: '', record_date: today() }
  const { id: record } = await farm.write('POST', `/nursery/items/${item}/restock`, entry)
  enter(farm, item, { record, made: grown, stock: grown, costs })
  return `${grown} for ${costs}`
})

export const sellSeedlings = ofItem(async (farm, { item }) => {
  const sold = Math.min(farm.random.between(1, 30), leftOf(farm, item))
  // Nothing is left to sell, so nothing is sent or entered.
  if (sold === 0) return
  const sale = { quantity_sold: sold, sale_price_per_unit: 2.5, buyer_name: '', notes: '' }
  const path = `/nursery/items/${item}/sell`
  const { id: record } = await farm.write('POST', path, { ...sale, sold_at: today() })
  enter(farm, item, { record, stock: -sold, revenue: sold * 2.5 })
  return sold
})

/** The daily record's form takes the item's name for a unit. */
export const workInNursery = ofItem((farm, { item, bought: { name } }) => {
  const [production_quantity, sale] = madeIn(farm)
  const made = { production_quantity, production_unit: name, nursery_item_id: item, ...sale }
  return enterDay(farm, farm.nursery, 'nursery', made, item)
})
