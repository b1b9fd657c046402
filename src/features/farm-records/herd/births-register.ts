import { applyChanges, type Changes } from '@/lib/own-changes'
import type { UnseenWrite } from '@/lib/records/answer'
import { withChange } from '@/lib/records/own-rows'
import { type HerdProject, herdAfterMoves } from './herd'
import { withWaitingHerdSale } from './herd-sale'

/** A birth of the register, with its young. */
type Birth = {
  status?: string | null
  gender?: string | null
  live_count?: number | null
  dead_count?: number | null
  died_since?: number | null
  transferred_to_mothers?: number | null
}

/** The statuses of a birth whose young are still in the herd. One without a status counts as such. */
export const LIVING_BIRTH_STATUSES: readonly (string | null)[] = ['alive', null]

export const isAlive = ({ status }: Birth) => LIVING_BIRTH_STATUSES.includes(status || null)

const livingOf = ({ live_count }: Birth) => live_count ?? 1

/** Includes the young that have died since: only the daily record of a death takes them off the herd. */
export const bornAlive = (birth: Birth) => livingOf(birth) + (birth.died_since ?? 0)

/**
 * Adds `died_since` to the edit of a birth. It grows by the young that the edit moves from living to
 * dead, and shrinks by those that it moves back. If it moves back more than had died since, the others
 * had been entered as dead by mistake.
 */
export function withDiedSince<Edit extends Changes<Birth>>(edit: Edit, birth: Birth) {
  const after = { ...birth, ...applyChanges<Birth>(edit, birth) }
  const gone = livingOf(birth) - livingOf(after)
  const dead = (after.dead_count ?? 0) - (birth.dead_count ?? 0)
  const moved = gone > 0 ? Math.max(0, Math.min(gone, dead)) : Math.min(0, Math.max(gone, dead))
  return { ...edit, died_since: Math.max(0, (birth.died_since ?? 0) + moved) }
}

/** The living young that have not moved into the breeding stock. */
export const remainingYoung = (birth: Birth) =>
  Math.max(0, livingOf(birth) - (birth.transferred_to_mothers ?? 0))

/** The gender of the next young that is transferred. Those of a mixed birth alternate. */
export const grownGender = ({ gender, transferred_to_mothers }: Birth) =>
  gender === 'male' || (gender === 'mixed' && (transferred_to_mothers ?? 0) % 2 === 1)
    ? 'male'
    : 'female'

/** A transfer moves one young; the birth closes with its last. */
export const afterTransfer = (birth: Birth) => ({
  transferred_to_mothers: (birth.transferred_to_mothers ?? 0) + 1,
  status: remainingYoung(birth) > 1 ? 'alive' : 'transferred',
})

export const transferMoves = (birth: Birth) => ({ young: -1, [grownGender(birth)]: 1 })

/** How many young the herd loses if a birth is deleted. A closed birth has none left. */
export const youngInHerd = (birth: Birth) => (isAlive(birth) ? remainingYoung(birth) : 0)

type Located = { id: string; farm_id: string }

const birthsPath = ({ farm_id, id }: Located) => `/farms/${farm_id}/projects/${id}/births`

/** The project after a sale or a transfer that waits on the phone, so that nobody enters it twice. */
export function withWaitingHerd<Project extends HerdProject & Located>(
  project: Project,
  write: UnseenWrite,
) {
  const isTransfer = write.path.startsWith(birthsPath(project)) && write.path.endsWith('/transfer')
  if (!isTransfer || !write.about) return withWaitingHerdSale(project, write)
  const { data, quantity } = herdAfterMoves(project, transferMoves(write.about as Birth))
  return withChange(project, write, { data, quantity } as Partial<Project>)
}

/** By how many young a write to the births register changes the herd. A deletion takes only those left. */
export function bornBy({ method, path, body, about }: UnseenWrite) {
  const [, project_id, birth] =
    /^\/farms\/[^/]+\/projects\/([^/]+)\/births(\/[^/]+)?$/.exec(path) ?? []
  const before = about as Birth | undefined
  if (!project_id || (birth && !before)) return undefined
  if (!before) return { project_id, count: bornAlive(body as Birth) }
  if (method === 'DELETE') return { project_id, count: -youngInHerd(before) }
  const after = {
    ...before,
    ...applyChanges(withDiedSince(body as Changes<Birth>, before), before),
  }
  return { project_id, count: bornAlive(after) - bornAlive(before) }
}
