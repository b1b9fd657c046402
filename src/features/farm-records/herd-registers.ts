import { bodyOver, type Changes } from '@/lib/own-changes'
import type { UnseenWrite } from '@/lib/records/answer'
import { withChange } from '@/lib/records/own-rows'
import { type HerdProject, moveHerd } from './herd'
import { withWaitingHerdSale } from './herd-sale'

/** A birth of the register, with its young. */
type Birth = {
  status?: string | null
  gender?: string | null
  live_count?: number | null
  dead_count?: number | null
  transferred_to_mothers?: number | null
}

export const bornAlive = ({ live_count }: Birth) => live_count ?? 1

/**
 * How many an edit moves from the living to the dead. They have died since, and the herd's log tells of
 * it. Below zero for those whom it moves back.
 */
export function diedSince(before: Birth, after: Birth) {
  const gone = bornAlive(before) - bornAlive(after)
  const dead = (after.dead_count ?? 0) - (before.dead_count ?? 0)
  return gone > 0 ? Math.max(0, Math.min(gone, dead)) : Math.min(0, Math.max(gone, dead))
}

/** The living young that have not moved into the breeding stock. */
export const youngLeft = (birth: Birth) =>
  Math.max(0, bornAlive(birth) - (birth.transferred_to_mothers ?? 0))

/** The register into which the next young of a birth moves; those of a mixed one go to both in turn. */
export const grownGender = ({ gender, transferred_to_mothers }: Birth) =>
  gender === 'male' || (gender === 'mixed' && (transferred_to_mothers ?? 0) % 2 === 1)
    ? 'male'
    : 'female'

/** A transfer moves one young; the birth closes with its last. */
export const afterTransfer = (birth: Birth) => ({
  transferred_to_mothers: (birth.transferred_to_mothers ?? 0) + 1,
  status: youngLeft(birth) > 1 ? 'alive' : 'transferred',
})

export const growthOf = (birth: Birth) => ({ young: -1, [grownGender(birth)]: 1 })

/** A removed birth takes its living young along; who was sold, died or grew up has left it before. */
export const leavesWith = (birth: Birth) =>
  !birth.status || birth.status === 'alive' ? youngLeft(birth) : 0

type Located = { id: string; farm_id: string }

const birthsPath = ({ farm_id, id }: Located) => `/farms/${farm_id}/projects/${id}/births`

/** A sale or a transfer that waits on the phone already moves the herd, so that nobody enters it twice. */
export function withWaitingHerd<Project extends HerdProject & Located>(
  project: Project,
  write: UnseenWrite,
) {
  const isTransfer = write.path.startsWith(birthsPath(project)) && write.path.endsWith('/transfer')
  if (!isTransfer || !write.about) return withWaitingHerdSale(project, write)
  const { data, quantity } = moveHerd(project, growthOf(write.about as Birth))
  return withChange(project, write, { data, quantity } as Partial<Project>)
}

/** By how many young a write to a register changes the births of its project. */
export function bornBy({ method, path, body, about }: UnseenWrite) {
  const [, project_id, birth] =
    /^\/farms\/[^/]+\/projects\/([^/]+)\/births(\/[^/]+)?$/.exec(path) ?? []
  const before = about as Birth | undefined
  if (!project_id || (birth && !before)) return undefined
  if (!before) return { project_id, count: bornAlive(body as Birth) }
  if (method === 'DELETE') return { project_id, count: -leavesWith(before) }
  const after = { ...before, ...bodyOver(body as Changes<Birth>, before) }
  return { project_id, count: bornAlive(after) + diedSince(before, after) - bornAlive(before) }
}
