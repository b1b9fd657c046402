/*
 * Applies news of animals that came or went to the stored herd of a project. `tellHerd` loads the
 * project and its recorded sums, works the news in and stores the result.
 */
import type { Recorded } from '../../../src/features/farm-records/herd-books'
import { type HerdNews, withNews } from '../../../src/features/farm-records/herd-count'
import type { FarmProject } from '../../../src/features/farm-records/project'
import type { Db } from '../context'
import { readProjectSums } from '../daily/project-summaries'

export const storeHerd = (db: Db, id: string, { data, quantity }: Partial<FarmProject>) =>
  db.found(`update farm_projects set data = $2, quantity = $3 where id = $1 returning id`, [
    id,
    JSON.stringify(data),
    quantity,
  ])

/** What the daily records of a herd add up to. */
export const readRecorded = async (db: Db, { id, farm_id }: FarmProject): Promise<Recorded> =>
  (await readProjectSums(db, farm_id)).find(({ project_id }) => project_id === id) ?? {}

/** Tells a herd who came or went. */
export async function tellHerd(db: Db, projectId: unknown, news: HerdNews[]) {
  if (news.length === 0) return
  const project = await db.found<FarmProject>(`select * from farm_projects where id = $1`, [
    projectId,
  ])
  const recorded = await readRecorded(db, project)
  // Each item builds on the herd that the one before it left, while `recorded` stays the same
  // throughout.
  const herd = news.reduce((before, one) => withNews(before, one, recorded), project)
  // Nothing is written if `withNews` handed back the very object it was given.
  if (herd !== project) await storeHerd(db, project.id, herd)
}
