/*
 * Finds out for whom a request acts, from its bearer token and the `x-support-mode` header. An
 * ordinary token is signed, and its signature is checked before any query; a support token is
 * random text that is looked up by its hash. Both ways yield the same kind of person, from which
 * `findCaller` makes the caller.
 */
import { createHash, randomBytes } from 'node:crypto'
import type { Caller, Db } from './context'
import { refuse } from './context'
import { verifyToken } from './tokens'

type Person = Pick<Caller, 'id' | 'role' | 'subscriptionId'>
const PERSON_COLUMNS = `profiles.id, profiles.role, profiles.subscription_id as "subscriptionId"`

/** The signed-in person whose session is still open. */
async function findSignedInPerson(db: Db, token: string, secret: string) {
  const claims = verifyToken(token, secret)
  // A valid signature isn't enough: the session's row must still exist, so deleting it ends the
  // token before it expires.
  return (
    claims &&
    db.row<Person>(
      `select ${PERSON_COLUMNS} from profiles join auth.sessions on sessions.user_id = profiles.id
       where profiles.id = $1 and sessions.id = $2 and is_active`,
      [claims.sub, claims.session_id],
    )
  )
}

export const newSupportToken = () => randomBytes(32).toString('base64url')
export const hashToken = (token: string) => createHash('sha256').update(token).digest('hex')

/**
 * The operator's role and both accounts are checked on each request, so a change there ends the
 * viewing at once. A person without a subscription isn't found, as null equals nothing in SQL.
 */
const findViewedPerson = (db: Db, token: string) =>
  db.row<Person>(
    `select ${PERSON_COLUMNS} from support_sessions
     join profiles on profiles.id = target_user_id
     join profiles operator on operator.id = operator_id
     where token_hash = $1 and ended_at is null and expires_at > now()
       and profiles.is_active and profiles.subscription_id = support_sessions.subscription_id
       and operator.role = 'super_admin' and operator.is_active`,
    [hashToken(token)],
  )

/** Reads from the headers for whom a request acts, and refuses it without a valid token. */
export async function findCaller(db: Db, headers: Headers, secret: string): Promise<Caller> {
  const token = /^Bearer (.+)$/.exec(headers.get('Authorization') ?? '')?.[1]
  const isReadOnly = headers.get('x-support-mode') === 'true'
  const found =
    token &&
    (await (isReadOnly ? findViewedPerson(db, token) : findSignedInPerson(db, token, secret)))
  if (!found && isReadOnly) refuse(401, 'انتهت جلسة الدعم. اضغط «الرجوع» للعودة إلى حسابك.')
  if (!found) refuse(401, 'انتهت الجلسة، يرجى تسجيل الدخول مجددًا')
  if (!found.role) refuse(403, 'لم يُحدَّد دور لهذا الحساب بعد')
  return { ...found, isReadOnly }
}
