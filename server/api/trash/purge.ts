import type { ApiContext, Db } from '../context'
import type { TrashKind } from './kinds'

const OWN = 'subscription_id is not distinct from (select my_subscription())'

const WITH_PHOTOS = [
  'farm_phases',
  'general_tasks',
  'monthly_care_tasks',
  'care_program_tasks',
  'agricultural_services',
]

/** The company's stored files that some record holds: as a farm's file, a contract's, or a photo. */
async function readHeldFiles(db: Db) {
  const photos = WITH_PHOTOS.map(
    (table) => `select substring(address from '/files/([^?#]+)')
      from ${table}, jsonb_array_elements_text(to_jsonb(images)) address where ${OWN}`,
  )
  const rows = await db.rows<{ id: string }>(
    `select id from files where ${OWN} and not in_library
       and (farm_id is not null or bucket = 'contract-files' or bucket in ('farm-images', 'task-images')
         and bucket || '/' || path in (${photos.join(' union ')}))`,
  )
  return rows.map(({ id }) => id)
}

/**
 * Deletes the archived records of these kinds that meet the condition and are not protected, with all
 * that lies under them and the files that they alone held. Gives their number.
 */
export function purge(
  context: ApiContext,
  kinds: TrashKind[],
  condition = 'true',
  values: unknown[] = [],
) {
  const { db, files, afterCommit } = context.var
  return db.trusted(async () => {
    const heldBefore = await readHeldFiles(db)
    let deleted = 0
    for (const { table, protection } of kinds) {
      const isFree = protection ? `(id in (${protection.ids})) is not true` : 'true'
      const gone = await db.rows(
        `delete from ${table}
         where archived_at is not null and ${OWN} and ${condition} and ${isFree} returning id`,
        values,
      )
      deleted += gone.length
    }
    const stillHeld = new Set(await readHeldFiles(db))
    const loose = heldBefore.filter((id) => !stillHeld.has(id))
    await db.rows('delete from files where id = any($1)', [loose])
    afterCommit.push(...loose.map((id) => () => files.remove(id)))
    return deleted
  })
}
