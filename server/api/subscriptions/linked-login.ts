import { isAdminRole } from '../../../src/lib/roles'
import { type Db, refuse } from '../request/context'
import { endSessions } from '../people/logins'

/** An administrator's login can't be linked: an `admin` could then set a super admin's password. */
export function refuseAdministrator(role: unknown) {
  if (isAdminRole(String(role))) refuse(403, 'لا يمكن ربط حساب مدير النظام باشتراك')
}

/**
 * Logins that were unlinked from a subscriber company and belong to nobody else. Without a company
 * they would count as the operator's and manage its farms, so they stay locked. A login of the
 * operator's own employee or customer was linked by mistake, and may be opened again.
 */
const ORPHANED_LOGINS = `(select id, unlinked_from from profiles
  where unlinked_from is not null
    and not exists (select from employees
      where user_id = profiles.id and subscription_id is null and archived_at is null)
    and not (role in ('investor', 'client') and exists (select from customers
      where user_id = profiles.id and subscription_id is null and archived_at is null))) orphaned`

/** Links a company to its login, or with null unlinks it. */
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
    const { role, subscription_id, former_company } = await db.requireRow(
      `select *,
         (select unlinked_from from ${ORPHANED_LOGINS} where id = profiles.id) as former_company
       from profiles where id = $1`,
      [login],
    )
    refuseAdministrator(role)
    if ((subscription_id ?? former_company ?? company) !== company)
      refuse(409, 'هذا الحساب يتبع اشتراكًا آخر')
    await db.rows(
      `update profiles set subscription_id = $2, unlinked_from = null, is_active = $3,
         branch_id = case when subscription_id = $2 then branch_id end
       where id = $1`,
      [login, company, !deletion_requested_at],
    )
    // Its phones may still show the operator's records, so they have to sign in again.
    if (!subscription_id) await endSessions(db, login)
  }
  await db.rows(`update subscriptions set linked_user_id = $2 where id = $1`, [company, login])
  if (deletion_requested_at && login !== null)
    await db.rows(
      `update subscriptions set suspended_logins = suspended_logins || linked_user_id where id = $1`,
      [company],
    )
}

/** An orphaned login opens again only when it is linked again. */
export async function refuseUnlinked(db: Db, login: unknown) {
  if (await db.row(`select from ${ORPHANED_LOGINS} where id = $1`, [login]))
    refuse(403, 'فُصل هذا الحساب عن اشتراك، ولا يُفعَّل إلا بإعادة ربطه من ذلك الاشتراك')
}

/** All logins that are deleted with the company, even those that were unlinked from it. */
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

/** Logins that were deactivated before the deletion was requested stay deactivated. */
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
