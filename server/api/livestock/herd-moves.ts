import { type HerdCounts, moveHerd } from '../../../src/features/farm-records/herd'
import { HERD_GROUPS } from '../../../src/features/farm-records/herd-table'
import type { FarmProject } from '../../../src/features/farm-records/project'
import { sumOf } from '../../../src/lib/amount'
import type { Db } from '../context'
import { liveRecord } from '../records'

type Moves = Partial<HerdCounts>

/** What a record of a register has done to its herd so far: by a sale, and in other ways. */
export type Effect = { sold?: Moves; moved?: Moves }

export const storeHerd = (db: Db, id: string, { data, quantity }: Partial<FarmProject>) =>
  db.found(`update farm_projects set data = $2, quantity = $3 where id = $1 returning id`, [
    id,
    JSON.stringify(data),
    quantity,
  ])

/** Moves a herd by what a write has changed in a record's effect; so taking it back restores it. */
export async function followRegister(db: Db, projectId: string, before: Effect, after: Effect) {
  const steps = (['sold', 'moved'] as const)
    .map((way) => ({ isSale: way === 'sold', moves: difference(before[way], after[way]) }))
    .filter(({ moves }) => Object.values(moves).some(Boolean))
    // Animals come before others go: no count falls below zero on the way.
    .sort((one, other) => gainOf(other.moves) - gainOf(one.moves))
  if (steps.length === 0) return
  let project = await liveRecord<FarmProject>(db, 'farm_projects', { id: projectId })
  for (const { moves, isSale } of steps)
    project = { ...project, ...moveHerd(project, moves, { isSale }) }
  await storeHerd(db, projectId, project)
}

const difference = (before: Moves = {}, after: Moves = {}): Moves =>
  Object.fromEntries(
    HERD_GROUPS.map((group) => [group, (after[group] ?? 0) - (before[group] ?? 0)]),
  )

const gainOf = (moves: Moves) => sumOf(HERD_GROUPS, (group) => moves[group])
