import { bodyOver, type Changes } from '@/lib/own-changes'
import type { UnseenWrite } from '@/lib/records/answer'
import { withChange } from '@/lib/records/own-rows'
import { byGroup, type HerdCounts, type HerdProject } from './herd-books'
import { type HerdNews, withNews } from './herd-count'
import { withWaitingHerdSale } from './herd-sale'

/** What a register's record tells of its herd: a breeding animal, or a birth with its young. */
type Registered = {
  status?: string | null
  gender?: string | null
  live_count?: number | null
  transferred_to_mothers?: number | null
}

export type Register = 'mothers' | 'births'

/** The living young that have not moved into the breeding stock. */
export const youngLeft = ({ live_count, transferred_to_mothers }: Registered) =>
  Math.max(0, (live_count ?? 1) - (transferred_to_mothers ?? 0))

/** The register into which a birth's young move. */
export const grownGender = (gender: Registered['gender']) => (gender === 'male' ? 'male' : 'female')

/** A transfer moves one young; the birth closes with its last. */
export const afterTransfer = (birth: Registered) => ({
  transferred_to_mothers: (birth.transferred_to_mothers ?? 0) + 1,
  status: youngLeft(birth) > 1 ? 'alive' : 'transferred',
})

/** What a record has done to its herd so far: by a sale, and in other ways. */
type Effect = { sold?: Partial<HerdCounts>; moved?: Partial<HerdCounts> }

/** A register may name 3 animals of 180: entering or deleting a living one moves no number. */
function effectOfAnimal({ status, gender }: Registered): Effect {
  const gone = { [grownGender(gender)]: -1 }
  if (status === 'sold') return { sold: gone }
  return status === 'dead' || status === 'culled' ? { moved: gone } : {}
}

function effectOfBirth(birth: Registered): Effect {
  const { status, live_count, transferred_to_mothers } = birth
  const grown = status === 'transferred' ? live_count : transferred_to_mothers
  const young = !status || status === 'alive' || status === 'sold' ? youngLeft(birth) : 0
  return {
    moved: { young, [grownGender(birth.gender)]: grown ?? 0 },
    sold: { young: status === 'sold' ? -young : 0 },
  }
}

/**
 * What the herd learns when a record of a register is entered, changed or removed; so taking a
 * change back restores it. A removed birth takes its living young along.
 */
export function registerNews(register: Register, before?: Registered, after?: Registered) {
  const effectOf = register === 'births' ? effectOfBirth : effectOfAnimal
  const isLiving = !before?.status || before.status === 'alive'
  const left = register === 'births' && isLiving ? { ...before, status: 'dead' } : before
  const [was, is] = [before, after ?? left].map((record) => (record ? effectOf(record) : {}))
  const news = (way: 'sold' | 'moved'): HerdNews => ({
    moves: byGroup((group) => (is?.[way]?.[group] ?? 0) - (was?.[way]?.[group] ?? 0)),
    isSale: way === 'sold',
  })
  return [news('moved'), news('sold')].filter(({ moves }) => Object.values(moves!).some(Boolean))
}

/** The record of a register that a write touches; what it was is noted in `about`. */
function touchedIn({ method, path, body, about }: UnseenWrite) {
  const before = about as Registered | undefined
  if (path.endsWith('/transfer'))
    return before && { before, after: { ...before, ...afterTransfer(before) } }
  if (method === 'POST') return { after: body as Registered }
  if (!before || method === 'DELETE') return before && { before }
  return { before, after: { ...before, ...bodyOver(body as Changes<Registered>, before) } }
}

/** A sale or a death that waits on the phone already lowers the herd, so that nobody enters it twice. */
export function withWaitingHerd<Project extends HerdProject & { id: string; farm_id: string }>(
  project: Project,
  write: UnseenWrite,
) {
  const place = `/farms/${project.farm_id}/projects/${project.id}/`
  const register = (['mothers', 'births'] as const).find((name) =>
    new RegExp(`^${place}${name}(/[^/]+(/transfer)?)?$`).test(write.path),
  )
  const touched = register && touchedIn(write)
  if (!touched) return withWaitingHerdSale(project, write)
  const news = registerNews(register, touched.before, touched.after)
  if (news.length === 0) return project
  const { data, quantity } = news.reduce<HerdProject>((herd, one) => withNews(herd, one), project)
  return withChange(project, write, { data, quantity } as Partial<Project>)
}
