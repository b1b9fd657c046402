import { isAdminRole } from '../../../src/lib/roles'
import { type Db, refuse } from '../context'
import { endSessions } from '../people/logins'

/** Whoever keeps a subscriber's account can set the password of its login. */
export function allowLinking(role: unknown) {
  if (isAdminRole(String(role))) refuse(403, 'لا يمكن ربط حساب مدير النظام باشتراك')
}

/**
 * Gives a company its login, or with null takes it away. Unlinked it is the operator's, and locked:
 * whoever opens it there lets that person in among the operator's own people.
 */
export async function linkLogin(db: Db, company: string, login: unknown) {
  const { linked_user_id: former, deletion_requested_at } = await db.found(
    `select * from subscriptions where id = $1`,
    [company],
  )
  if (login === former) return
  if (deletion_requested_at) refuse(409, 'طُلب حذف هذا الاشتراك. استعده أولاً، ثم غيّر حسابه')
  await db.rows(`update profiles set subscription_id = null, is_active = false where id = $1`, [
    former,
  ])
  if (login !== null) {
    const { role, subscription_id } = await db.found(`select * from profiles where id = $1`, [
      login,
    ])
    allowLinking(role)
    if ((subscription_id ?? company) !== company) refuse(409, 'هذا الحساب يتبع اشتراكًا آخر')
    await db.rows(`update profiles set subscription_id = $2, is_active = true where id = $1`, [
      login,
      company,
    ])
    // Its phones still hold the records of the company that it leaves.
    if (!subscription_id) await endSessions(db, login)
  }
  await db.rows(`update subscriptions set linked_user_id = $2 where id = $1`, [company, login])
}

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
