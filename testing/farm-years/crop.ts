/*
 * Writes costs and harvests into the greenhouse's own data and adds the matching entry to
 * `farm.entries`. Both go through `typeIn`, which reads the project, applies the change and sends
 * the difference. `deleteProject` instead makes a project with a cost and a sale and deletes it
 * again, without any entry.
 */
import type { FarmProject } from '@/features/farm-records'
import { type Crop, cropChange, withEntry } from '@/features/projects/crops/crop'
import { newWriteKey } from '@/lib/api/write-key'
import { today } from '@/lib/dates'
import { bodyOver } from '@/lib/own-changes'
import type { Farm } from './farm'

/** Adds to what was typed into the greenhouse itself, as its forms do. */
async function typeIn(farm: Farm, change: (crop: Crop) => Crop) {
  // Read anew for each change, so that `withEntry` gets the list with what was added before.
  const { projects } = await farm.read<{ projects: FarmProject[] }>(`/farms/${farm.id}`)
  const crop = { ...projects.find(({ id }) => id === farm.greenhouse)!.data }
  const body = bodyOver<{ data: object }>(cropChange(crop, change(crop)), { data: crop })
  await farm.write('PATCH', `/farms/${farm.id}/projects/${farm.greenhouse}`, body)
}

export async function typeCropCost(farm: Farm) {
  // Quarters such as 5 / 4 = 1.25 are exact in binary, so adding them up brings no rounding error.
  const costs = farm.random.between(1, 900) / 4
  const entry = { id: newWriteKey(), date: today(), category: 'أسمدة', amount: String(costs) }
  await typeIn(farm, (crop) => ({ costs: withEntry(crop.costs, entry) }))
  // Added only after the write has come back: one that throws leaves no entry behind.
  farm.entries.add({ project: farm.greenhouse, costs })
  return costs
}

export async function typeHarvest(farm: Farm) {
  const [quantity, price] = [farm.random.between(1, 90), farm.random.one([0, 2.5, 40])]
  const entry = { id: newWriteKey(), date: today(), unit: 'كجم' }
  // A price of 0 is typed as an empty field and brings a revenue of 0. For 12 at 2.5 the revenue
  // is 30.
  const typed = { ...entry, quantity: String(quantity), price: price ? String(price) : '' }
  await typeIn(farm, (crop) => ({ production_entries: withEntry(crop.production_entries, typed) }))
  farm.entries.add({ project: farm.greenhouse, revenue: quantity * price })
  return `${quantity} for ${price}`
}

/** What it has sold means nothing for the farm any more. */
export async function deleteProject(farm: Farm) {
  const data = { direct_cost: '70' }
  const path = `/farms/${farm.id}/projects`
  const { id } = await farm.write('POST', path, { name: 'شعير', project_type: 'barley', data })
  const sale = { sale_status: 'sold', sale_quantity: 10, sale_price_per_unit: 900 }
  const place = { farm_id: farm.id, project_id: id, record_date: today() }
  // Neither this sale of 10 × 900 nor the direct cost of 70 goes into `farm.entries`, so a total
  // that still held them would differ.
  await farm.write('POST', '/daily-records', { ...place, ...sale })
  await farm.writeAs(farm.people[0], 'DELETE', `${path}/${id}`)
}
