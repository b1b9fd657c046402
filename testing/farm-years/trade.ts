/*
 * Makes a change on a farm through the server, then notes the figures that follow from it in
 * `farm.entries`. Each function draws its values from `farm.random` and waits for the write before
 * it adds the entry, so a write that throws leaves no entry behind. The text they return tells
 * what was done.
 */
import { today } from '@/lib/dates'
import type { Farm } from './farm'

/** Sells a little of what lies in store. */
export async function sellStored(farm: Farm) {
  const stock = await farm.read<{ items: any[] }>(`/farm-history/${farm.id}/inventory`)
  // Takes the first row that has something left and no `nursery_item_id`. If there is none,
  // nothing is written and the result is undefined.
  const row = stock.items.find(
    ({ nursery_item_id, current_stock }) => !nursery_item_id && current_stock > 0,
  )
  if (!row) return
  const { id: inventory_id, project_id, stock_unit: unit } = row
  const price = farm.random.between(1, 9)
  const place = { farm_id: farm.id, project_id, inventory_id }
  const sale = { sale_quantity: 1, sale_price_per_unit: price, record_date: today() }
  const { id: record } = await farm.write('POST', '/sell-from-storage', { ...place, ...sale })
  farm.entries.add({ project: project_id, record, revenue: price, stock: -1, unit })
  return `1 ${unit} for ${price}`
}

export async function enterGeneral(farm: Farm) {
  const kind = farm.random.one(['cost', 'revenue'] as const)
  // Gives quarters: a draw of 7 becomes 1.75.
  const amount = farm.random.between(1, 900) / 4
  const entry = { farm_id: farm.id, kind, amount, note: 'كهرباء', date: today() }
  const { id: record } = await farm.write('POST', '/general-daily-entry', entry)
  farm.entries.add({ record, [kind === 'cost' ? 'costs' : 'revenue']: amount })
  return `${kind} of ${amount}`
}

/** Of the lambs in the register some die, which the daily records don't repeat. */
export async function enterLambs(farm: Farm) {
  const births = `/farms/${farm.id}/projects/${farm.herd}/births`
  const birth = { birth_date: today(), live_count: farm.random.between(1, 4) }
  const { id } = await farm.write('POST', births, birth)
  const status = farm.random.one(['alive', 'dead'])
  if (status === 'dead') await farm.write('PATCH', `${births}/${id}`, { status })
  else farm.entries.add({ project: farm.herd, animals: birth.live_count })
  return `${birth.live_count} ${status}`
}

export async function sellAnimals(farm: Farm) {
  const sale = { sale_type: 'ewe', count: farm.random.between(1, 4), price: 400, date: today() }
  await farm.write('POST', `/farms/${farm.id}/projects/${farm.herd}/livestock-sale`, sale)
  // The price is entered once for the whole sale: 3 ewes add 400 in all, and take 3 animals away.
  farm.entries.add({ project: farm.herd, revenue: sale.price, animals: -sale.count })
  return `${sale.count} ewes for ${sale.price}`
}
