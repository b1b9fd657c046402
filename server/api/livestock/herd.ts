import {
  herdAfterMoves,
  type EntryTime,
  withLateRecords,
} from '../../../src/features/farm-records/herd/herd'
import { bornAlive, youngInHerd } from '../../../src/features/farm-records/herd/births-register'
import type { FarmProject } from '../../../src/features/farm-records/project/project'
import type { Db } from '../request/context'
import type { Fields } from '../records/records'

/** Changes a project's herd and stores it. */
export async function changeHerd(
  db: Db,
  projectId: unknown,
  change: (project: FarmProject) => Partial<FarmProject>,
) {
  const project = await db.requireRow<FarmProject>(`select * from farm_projects where id = $1`, [
    projectId,
  ])
  const { data, quantity } = change(project)
  if (data !== project.data)
    await db.rows(`update farm_projects set data = $2, quantity = $3 where id = $1`, [
      project.id,
      JSON.stringify(data),
      quantity,
    ])
}

/** When a stored record was entered, and for which day. */
export const entryTimeOf = ({ created_at, record_date, birth_date }: Fields): EntryTime => ({
  at: Date.parse(String(created_at)),
  day: String(record_date ?? birth_date),
})

/** Updates a project's herd after a birth was entered, changed or deleted. */
export const updateHerdFromBirth = (db: Db, before?: Fields, after?: Fields) =>
  changeHerd(db, (after ?? before)!.project_id, (project) => {
    const born = (total_births: number) => ({ total_births, total_deaths: 0, total_sold: 0 })
    let herd = project
    if (before) herd = withLateRecords(herd, entryTimeOf(before), born(-bornAlive(before)))
    if (after) return withLateRecords(herd, entryTimeOf(after), born(bornAlive(after)))
    // A deleted birth takes all its young from the herd, so those that had left before are added back.
    const gone = bornAlive(before!) - youngInHerd(before!)
    return gone > 0 ? herdAfterMoves(herd, { young: gone }, entryTimeOf(before!)) : herd
  })
