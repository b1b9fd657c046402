/*
 * Offers random changes to a farm's building sections and phases. Each function reads what is
 * stored, draws a change from `farm.random` and returns the request along with an `after` that
 * makes the same change in `farm.entries`. The functions send nothing themselves, and the entries
 * stay as they are until `after` is called. `phaseOf` is what ties a section or a phase to its
 * entry.
 */
import { type InfrastructureItem, phaseSync } from '@/features/establishment/checklist/infra-items'
import type { FarmPhase } from '@/features/establishment/phases/phases'
import { sumOf } from '@/lib/amount'
import type { Entry, Farm, Write } from './farm'

const readBuilding = async ({ id, read }: Farm) => ({
  items: await read<InfrastructureItem[]>(`/farms/${id}/infrastructure`),
  phases: await read<FarmPhase[]>(`/farms/${id}/phases`),
})

/** The phase of a section, with what its sections cost. */
function phaseOf(farm: Farm, key: string): Entry {
  // Tanks are a phase of their own, while pumps and filters share one. With pumps at 400 and
  // filters at 1250.5, the shared phase costs 1650.5. The name of either phase leads to itself,
  // which `typePhaseCost` needs.
  const phase = key === 'tanks' ? key : 'pumps_filters'
  const found = farm.pick((entry) => entry.phase === phase)
  if (found) return found
  const entry = { phase, sections: {}, phaseCost: 0 }
  farm.entries.add(entry)
  return entry
}

/** A phase costs what its sections add up to, whatever was typed on it before. */
async function saveSection(farm: Farm): Promise<Write> {
  const key = farm.random.one(['tanks', 'pumps', 'filters'])
  const cost = farm.random.one([400, 1250.5])
  const { items, phases } = await readBuilding(farm)
  const stored = items.find(({ item_type }) => item_type === key)
  const saved = { item_type: key, label: key, status: 'in_progress', notes: null, cost }
  const path = `/farms/${farm.id}/infrastructure`
  // Items and phases are as they were before the write, so the saved section is passed beside
  // them. It is a step only if it wasn't stored yet.
  const sync = phaseSync({ saved: { id: '', ...saved }, isStep: !stored, items, phases })
  return {
    ...(stored
      ? { method: 'PATCH', path: `${path}/${stored.id}`, body: { cost } }
      : { path, body: saved }),
    follows: { path: `/farms/${farm.id}/phases/sync`, body: sync },
    after() {
      const phase = phaseOf(farm, key)
      // Replaces the cost of this section alone: pumps that go from 400 to 1250.5 count once, not
      // twice.
      phase.sections = { ...phase.sections, [key]: cost }
      phase.phaseCost = sumOf(Object.values(phase.sections), Number)
    },
  }
}

/** A phase whose last section is deleted keeps its cost. */
async function deleteSection(farm: Farm): Promise<Write | undefined> {
  const { items } = await readBuilding(farm)
  // With nothing to delete there is no request.
  if (items.length === 0) return undefined
  const { id, item_type: key } = farm.random.one(items)
  return {
    method: 'DELETE',
    path: `/farms/${farm.id}/infrastructure/${id}`,
    after() {
      const phase = phaseOf(farm, key)
      const { [key]: _, ...left } = phase.sections!
      phase.sections = left
      // With no section left the sum is 0, so `||` falls back to the former cost.
      phase.phaseCost = sumOf(Object.values(left), Number) || phase.phaseCost
    },
  }
}

async function typePhaseCost(farm: Farm): Promise<Write | undefined> {
  const { phases } = await readBuilding(farm)
  if (phases.length === 0) return undefined
  const { id, phase_type } = farm.random.one(phases)
  return {
    method: 'PATCH',
    path: `/farms/${farm.id}/phases/${id}`,
    body: { phase_cost: 900 },
    // The sections stay as they are, so the next one that is saved replaces the 900 with their
    // sum.
    after: () => void (phaseOf(farm, phase_type).phaseCost = 900),
  }
}

export const BUILDING = [saveSection, deleteSection, typePhaseCost]
