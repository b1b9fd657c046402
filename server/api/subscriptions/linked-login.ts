import { isAdminRole } from '../../../src/lib/roles'
import { type Db, refuse } from '../context'
import { endSessions } from '../people/logins'

/** Whoever keeps a subscriber's account can set the password of its login. */
export function allowLinking(role: unknown) {
  if (isAdminRole(String(role))) refuse(403, 'لا يمكن ربط حساب مدير النظام باشتراك')
}

/** Gives a company its login, or with null takes it away. */
export async function linkLogin(db: Db, company: string, login: unknown) {
  const { linked_user_id: former, deletion_requested_at } = await db.found(
    `select * from subscriptions where id = $1`,
    [company],
  )
  if (login === former) return
  // Without a company it is one of the operator's logins, and would manage the operator's farms.
  await moveLogin(db, former, null, false)

  if (login !== null) {
    const { role, subscription_id } = await db.found(`select * from profiles where id = $1`, [
      login,
    ])
    allowLinking(role)
    if (subscription_id && subscription_id !== company) refuse(409, 'هذا الحساب يتبع اشتراكًا آخر')
    await moveLogin(db, login, company, !deletion_requested_at)
    // Its phones still hold the records of the company that it leaves.
    if (!subscription_id) await endSessions(db, login)
  }
  await db.rows(`update subscriptions set linked_user_id = $2 where id = $1`, [company, login])
  if (deletion_requested_at && login !== null)
    await db.rows(
      `update subscriptions set suspended_logins = suspended_logins || linked_user_id where id = $1`,
      [company],
    )
}

const moveLogin = (db: Db, login: unknown, company: string | null, isActive: boolean) =>
  db.rows(
    `update profiles set subscription_id = $2, is_active = $3,
       branch_id = case when subscription_id = $2 then branch_id end
     where id = $1`,
    [login, company, isActive],
  )

/** Switches off the company's logins, and notes which these were. */
export const suspendLogins = (db: Db, company: string) =>
  db.rows(
    `with suspended as (
       update profiles set is_active = false where subscription_id = $1 and is_active returning id)
     update subscriptions
       set deletion_requested_at = now(), suspended_logins = array(select id from suspended)
       where id = $1`,
    [company],
  )

/** Who was deactivated before the deletion was requested stays so. */
export async function restoreLogins(db: Db, company: string) {
  await db.rows(
    `update profiles set is_active = true from subscriptions
     where subscriptions.id = $1 and subscription_id = $1 and profiles.id = any(suspended_logins)`,
    [company],
  )
  await db.rows(
    `update subscriptions set deletion_requested_at = null, suspended_logins = '{}' where id = $1`,
    [company],
  )
}
