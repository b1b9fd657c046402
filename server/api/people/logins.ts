/*
 * Creates logins and changes their address, password and sessions by writing to the auth tables
 * directly. An address is normalised and checked for another holder before it is stored, and a
 * password is checked for its length. The account also has a row in profiles under the same id,
 * which is created and renamed together with the login.
 */
import { MIN_PASSWORD_LENGTH, PASSWORD_TOO_SHORT } from '../../../src/lib/password'
import { type Db, refuse } from '../request/context'
import { type Fields, createRecord } from '../records/records'

// `/users` and `/subscriptions` call these within `withoutPolicies`, after checking who asks.

const passwordOf = (given: unknown) =>
  typeof given === 'string' && given.length >= MIN_PASSWORD_LENGTH
    ? given
    : refuse(400, PASSWORD_TOO_SHORT)

/** The address in the form that is stored. Refuses an invalid one, and that of another login. */
async function checkedAddress(db: Db, typed: unknown, holder: unknown = null) {
  // A missing address becomes the text "undefined", which has no @ and fails the pattern.
  const email = String(typed).trim().toLowerCase()
  if (!/^[^\s@]+@[^\s@]+$/.test(email)) refuse(400, 'البريد الإلكتروني غير صالح')
  // For a new login the holder is null, and every id is distinct from null, so any match refuses.
  // A change passes the account's own id, so keeping the same address is accepted.
  const other = await db.row(
    `select id from auth.users where lower(email) = $1 and id is distinct from $2`,
    [email, holder],
  )
  return other ? refuse(409, 'هذا البريد الإلكتروني مستخدم لحساب آخر') : email
}

/**
 * The login comes first because the profile takes its id. Both the address and the password are
 * checked before the insert, so a refusal leaves nothing behind.
 */
export async function createLogin(db: Db, login: Fields, subscription_id: string | null) {
  const email = await checkedAddress(db, login.email)
  const { id } = await db.requireRow<{ id: string }>(
    `insert into auth.users
       (id, email, encrypted_password, email_confirmed_at, raw_app_meta_data, raw_user_meta_data)
     values (gen_random_uuid(), $1, crypt($2, gen_salt('bf', 10)), now(),
       '{"provider": "email", "providers": ["email"]}', $3)
     returning id`,
    [email, passwordOf(login.password), JSON.stringify({ full_name: login.full_name })],
  )
  const profile = { table: 'profiles', fields: ['role', 'full_name', 'phone'] }
  await createRecord(db, profile, login, { id, email, subscription_id })
  // An empty note makes no row.
  if (login.notes) await storeNotes(db, id, login.notes)
  // A company that asked to be deleted is locked, also for its new logins.
  await db.rows(
    `update profiles set is_active = false from subscriptions
     where profiles.id = $1 and subscriptions.id = subscription_id
       and deletion_requested_at is not null`,
    [id],
  )
  return id
}

/** What managers note on an account. */
export const storeNotes = (db: Db, account: unknown, notes: unknown) =>
  db.rows(
    `insert into account_notes (account_id, notes) values ($1, $2)
     on conflict (account_id) do update set notes = excluded.notes`,
    [account, notes],
  )

/**
 * Both copies must agree: signing in goes by auth.users, while linking an employee searches
 * profiles.
 */
export async function changeAddress(db: Db, id: unknown, typed: unknown) {
  const email = await checkedAddress(db, typed, id)
  for (const table of ['auth.users', 'profiles'])
    await db.rows(`update ${table} set email = $2 where id = $1`, [id, email])
}

/** A deactivated account stays locked. */
export const setPassword = (db: Db, id: unknown, password: unknown) =>
  db.rows(
    `update auth.users set encrypted_password = locked_hash(crypt($2, gen_salt('bf', 10)), is_active)
     from profiles where profiles.id = users.id and users.id = $1`,
    [id, passwordOf(password)],
  )

/**
 * Without its refresh tokens a session can't be renewed either.
 */
export async function endSessions(db: Db, id: unknown) {
  for (const table of ['refresh_tokens', 'sessions'])
    await db.rows(`delete from auth.${table} where user_id = $1`, [id])
}
