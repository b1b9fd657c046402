import { type InfrastructureItem, phaseSync } from '@/features/establishment/infra-items'
import type { FarmPhase } from '@/features/establishment/phases'
import { sumOf } from '@/lib/amount'
import type { Entry, Farm } from './farm'

const readBuilding = async ({ id, read }: Farm) => ({
  items: await read<InfrastructureItem[]>(`/farms/${id}/infrastructure`),
  phases: await read<FarmPhase[]>(`/farms/${id}/phases`),
})

/** The phase of a section, with what its sections cost. */
function phaseOf(farm: Farm, key: string): Entry {
  const phase = key === 'tanks' ? key : 'pumps_filters'
  const found = farm.pick((entry) => entry.phase === phase)
  if (found) return found
  const entry = { phase, sections: {}, built: 0 }
  farm.entries.add(entry)
  return entry
}

/** A phase costs what its sections add up to, whatever was typed on it before. */
export async function saveSection(farm: Farm) {
  const [key, cost] = [
    farm.random.one(['tanks', 'pumps', 'filters']),
    farm.random.one([400, 1250.5]),
  ]
  const path = `/farms/${farm.id}`
  const { items, phases } = await readBuilding(farm)
  const stored = items.find(({ item_type }) => item_type === key)
  const saved = { item_type: key, label: key, status: 'in_progress', notes: null, cost }
  if (stored) await farm.write('PATCH', `${path}/infrastructure/${stored.id}`, { cost })
  else await farm.write('POST', `${path}/infrastructure`, saved)
  const sync = phaseSync({ saved: { id: '', ...saved }, items, phases })
  await farm.write('POST', `${path}/phases/sync`, sync)

  const phase = phaseOf(farm, key)
  phase.sections = { ...phase.sections, [key]: cost }
  phase.built = sumOf(Object.values(phase.sections), Number)
  return `${key} for ${cost}`
}

/** The phase keeps what the last of its sections cost. */
export async function deleteSection(farm: Farm) {
  const { items } = await readBuilding(farm)
  if (items.length === 0) return
  const { id, item_type: key } = farm.random.one(items)
  await farm.write('DELETE', `/farms/${farm.id}/infrastructure/${id}`)
  const phase = phaseOf(farm, key)
  const { [key]: _, ...left } = phase.sections!
  phase.sections = left
  phase.built = sumOf(Object.values(left), Number) || phase.built
  return key
}

export async function typePhaseCost(farm: Farm) {
  const { phases } = await readBuilding(farm)
  if (phases.length === 0) return
  const { id, phase_type } = farm.random.one(phases)
  await farm.write('PATCH', `/farms/${farm.id}/phases/${id}`, { phase_cost: 900 })
  phaseOf(farm, phase_type).built = 900
  return phase_type
}
