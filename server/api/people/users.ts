/*
 * Lists, creates, changes and deletes the login accounts of the caller's company, and shows the
 * farms and the work that belong to one. A route that changes another account first reads it as
 * the caller, then compares the two roles. The write itself runs within withoutPolicies, where the
 * database no longer limits the caller, so these checks have to come before it.
 */
import { Hono } from 'hono'
import { mayManageAccount, ROLE_LABELS } from '../../../src/lib/roles'
import { actFor } from '../request/acting-for'
import { type ApiContext, type Db, type Env, refuse, refuseForbidden } from '../request/context'
import { bodyOf, changeRecord, type Kind, readAll, readRecord } from '../records/records'
import { refuseAdministrator, refuseUnlinked } from '../subscriptions/linked-login'
import { countAssignedWork, readAssignedWork } from './assigned-work'
import { createLogin, endSessions, storeNotes, setPassword } from './logins'

const userKind: Kind = {
  table: 'profiles',
  select: `id, email, full_name, phone, role, is_active, custom_modules, created_at, updated_at,
    (select notes from account_notes where account_id = profiles.id) as notes`,
  search: ['full_name', 'email'],
  fields: ['full_name', 'phone', 'role', 'is_active', 'custom_modules'],
}

function requireRightToManage({ var: { caller } }: ApiContext, role: unknown) {
  if (!mayManageAccount(caller.role, String(role))) refuseForbidden()
}

function requireRightToGive(context: ApiContext, role: unknown) {
  requireRightToManage(context, role)
  // Object.hasOwn accepts just the listed roles; a plain lookup would also find inherited names
  // such as "toString".
  if (typeof role !== 'string' || !Object.hasOwn(ROLE_LABELS, role)) refuse(400, 'يجب تحديد الدور')
}

/** The requested account, within the caller's company. */
const namedAccount = (context: ApiContext) =>
  readRecord(context, userKind, { id: context.req.param('id') })

/**
 * Reading comes first, so an account of another company is not found, while 403 is left for
 * visible accounts of a role the caller may not manage. The role compared is the stored one, not
 * one from the request.
 */
async function managedAccount(context: ApiContext) {
  const account = await namedAccount(context)
  requireRightToManage(context, account.role)
  return account
}

/**
 * An empty list passes, because every() is true when there is nothing to check.
 */
const isModuleList = (given: unknown) =>
  Array.isArray(given) && given.every((id) => typeof id === 'string')

/** The records that the person entered stay, and so does their own as an employee or a customer. */
const removeLogin = (db: Db, id: unknown) =>
  db.withoutPolicies(() => db.rows(`delete from auth.users where id = $1`, [id]))

export const users = new Hono<Env>()
  .get('/', async (context) => {
    // Must be read before actFor, which switches the company that the second readAll answers for.
    const data = await readAll(context, userKind)
    const subscriber = context.req.query('for_subscription_id')
    if (!subscriber || subscriber === context.var.caller.subscriptionId)
      return context.json({ data })
    // A subscriber company may be linked to one of the operator's logins, or to one of its own.
    await actFor(context, subscriber)
    return context.json({ data: [...data, ...(await readAll(context, userKind))] })
  })
  .post('/', async (context) => {
    const { db, caller } = context.var
    const login = await bodyOf(context)
    requireRightToGive(context, login.role)
    if (login.for_subscription_id) refuseAdministrator(login.role)
    const id = await db.withoutPolicies(() => createLogin(db, login, caller.subscriptionId))
    // Reads the account back under the caller's own policies, which gives it the same fields as in
    // the list.
    return context.json(await readRecord(context, userKind, { id }), 201)
  })
  .post('/delete-self', async (context) => {
    // The id comes from the session and not from the address, so no right to manage is needed.
    await removeLogin(context.var.db, context.var.caller.id)
    return context.json({})
  })
  .patch('/:id', async (context) => {
    const { db, caller } = context.var
    const { id, role } = await managedAccount(context)
    const body = await bodyOf(context)
    // Anything but true is refused for oneself, so null can't serve as another way to switch the
    // account off.
    if (id === caller.id && body.is_active !== undefined && body.is_active !== true)
      refuse(403, 'لا يمكنك تعطيل حسابك بنفسك')
    // A form that sends the present role back changes nothing and passes. For a real change both
    // roles count: the present one was checked in managedAccount, the new one is checked here.
    if (body.role !== undefined && body.role !== role) {
      // A company's only manager could not undo it.
      if (id === caller.id) refuse(403, 'لا يمكنك تغيير دورك بنفسك')
      requireRightToGive(context, body.role)
    }
    // Null passes, as the loose comparison treats it like a missing value.
    if (body.custom_modules != null && !isModuleList(body.custom_modules))
      refuse(400, 'قائمة الوحدات غير صالحة')
    // Notes are kept in account_notes, so they must not reach changeRecord with the profile's
    // fields.
    const { notes, ...fields } = body
    await db.withoutPolicies(async () => {
      // Comes before the writes, so a refusal stores neither the notes nor the other fields.
      if (body.is_active !== undefined && body.is_active !== false) await refuseUnlinked(db, id)
      if (notes !== undefined) await storeNotes(db, id, notes)
      // Skips the profile when nothing but notes was sent.
      if (notes === undefined || Object.keys(fields).length > 0)
        await changeRecord(db, userKind, { id }, fields)
    })
    return context.json(await namedAccount(context))
  })
  .patch('/:id/reset-password', async (context) => {
    const { db, caller } = context.var
    const { id } = await managedAccount(context)
    const { new_password } = await bodyOf(context)
    await db.withoutPolicies(async () => {
      await setPassword(db, id, new_password)
      // Ends the sessions that were opened with the former password.
      if (id !== caller.id) await endSessions(db, id)
    })
    return context.json({})
  })
  .delete('/:id', async (context) => {
    // The argument is awaited first, so the right to manage is settled before anything is deleted.
    await removeLogin(context.var.db, (await managedAccount(context)).id)
    return context.body(null, 204)
  })
  .get('/:id/investor-farms', async (context) => {
    const { db } = context.var
    const { id } = await namedAccount(context)
    // Shared by both queries, so they agree on which customers count. If a login has several, the
    // oldest is shown, but the farms of all of them are listed.
    const fromCustomer = `from customers where user_id = $1 and archived_at is null`
    const customer = await db.row(
      `select full_name, customer_code ${fromCustomer} order by created_at`,
      [id],
    )
    const farms = await db.rows(
      `select id, name, city, flow_type, status from farms
       where investor_id in (select id ${fromCustomer}) and archived_at is null order by name, id`,
      [id],
    )
    return context.json({ customer: customer ?? null, farms })
  })
  .get('/:id/tasks', async (context) => {
    const { db } = context.var
    // Reading the work needs no right to manage; it is enough that the caller can see the account.
    const id = String((await namedAccount(context)).id)
    return context.json({
      stats: await countAssignedWork(db, id),
      tasks: await readAssignedWork(db, id),
    })
  })
