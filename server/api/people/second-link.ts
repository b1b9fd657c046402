import { type Db, refuse } from '../request/context'

const LINKED_TO = { customers: 'بالعميل', employees: 'بالموظف' }

/** Refuses a login that another live record of the table has: both would read each other's data. */
export async function refuseSecondLink(
  db: Db,
  table: keyof typeof LINKED_TO,
  login: unknown,
  ownId: unknown = null,
) {
  const other = await db.row(
    `select full_name from ${table}
     where user_id = $1 and id is distinct from $2 and archived_at is null`,
    [login, ownId],
  )
  if (other) refuse(409, `هذا الحساب مرتبط ${LINKED_TO[table]} ${other.full_name}`)
}
