import { isAdminRole } from '../../../src/lib/roles'
import { type Db, refuse } from '../request/context'
import { endSessions } from '../people/logins'

/** Whoever keeps a subscriber's account can set the password of its login. */
export function refuseAdministrator(role: unknown) {
  if (isAdminRole(String(role))) refuse(403, 'لا يمكن ربط حساب مدير النظام باشتراك')
}

/**
 * The logins that were taken away from a company and have no other place. Without their company they
 * are the operator's, and would manage its farms. Whoever stands in the operator's own register of
 * employees or customers was linked by mistake, and can be let in there again.
 */
const ORPHANED_LOGINS = `(select id, unlinked_from from profiles
  where unlinked_from is not null
    and not exists (select from employees
      where user_id = profiles.id and subscription_id is null and archived_at is null)
    and not (role in ('investor', 'client') and exists (select from customers
      where user_id = profiles.id and subscription_id is null and archived_at is null))) left_over`

/** Gives a company its login, or with null takes it away. */
export async function linkLogin(db: Db, company: string, login: unknown) {
  const { linked_user_id: former, deletion_requested_at } = await db.requireRow(
    `select * from subscriptions where id = $1`,
    [company],
  )
  if (login === former) return
  await db.rows(
    `update profiles set subscription_id = null, is_active = false, unlinked_from = $2, branch_id =
       (select branch_id from employees
        where user_id = $1 and subscription_id is null and archived_at is null)
     where id = $1`,
    [former, company],
  )
  if (login !== null) {
    const { role, subscription_id, left } = await db.requireRow(
      `select *, (select unlinked_from from ${ORPHANED_LOGINS} where id = profiles.id) as left
       from profiles where id = $1`,
      [login],
    )
    refuseAdministrator(role)
    if ((subscription_id ?? left ?? company) !== company) refuse(409, 'هذا الحساب يتبع اشتراكًا آخر')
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

/** Linking it again is the only way to open a login that was taken from a company. */
export async function refuseUnlinked(db: Db, login: unknown) {
  if (await db.row(`select from ${ORPHANED_LOGINS} where id = $1`, [login]))
    refuse(403, 'فُصل هذا الحساب عن اشتراك، ولا يُفعَّل إلا بإعادة ربطه من ذلك الاشتراك')
}

/** All logins that end with the company, also those that were taken away from it. */
export const loginsOf = async (db: Db, company: string) =>
  (
    await db.rows<{ id: string }>(
      `select id from profiles where subscription_id = $1
       union select id from ${ORPHANED_LOGINS} where unlinked_from = $1`,
      [company],
    )
  ).map(({ id }) => id)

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
