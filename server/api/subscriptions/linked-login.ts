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
  // Who was linked by mistake and works for the operator can be let in there again.
  await db.rows(
    `update profiles set subscription_id = null, is_active = false, branch_id = employee.branch_id,
       unlinked_from = case when employee.id is null then $2::uuid end
     from (select $1::uuid as id) login left join employees employee
       on user_id = login.id and employee.subscription_id is null and archived_at is null
     where profiles.id = login.id`,
    [former, company],
  )
  if (login !== null) {
    const { role, subscription_id, unlinked_from } = await db.found(
      `select * from profiles where id = $1`,
      [login],
    )
    allowLinking(role)
    if ((subscription_id ?? unlinked_from ?? company) !== company)
      refuse(409, 'هذا الحساب يتبع اشتراكًا آخر')
    await db.rows(
      `update profiles set subscription_id = $2, unlinked_from = null, is_active = $3,
         branch_id = case when subscription_id = $2 then branch_id end
       where id = $1`,
      [login, company, !deletion_requested_at],
    )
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

/**
 * Without its company an unlinked login is one of the operator's, and would manage the operator's
 * farms: linking it again is the only way to open it.
 */
export async function refuseUnlinked(db: Db, login: unknown) {
  const isUnlinked = await db.row(
    `select from profiles where id = $1 and unlinked_from is not null`,
    [login],
  )
  if (isUnlinked) refuse(403, 'فُصل هذا الحساب عن اشتراك، ولا يُفعَّل إلا بإعادة ربطه من ذلك الاشتراك')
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
