/*
 * Lets the operator's administrators list, create, change, restore and delete subscriber
 * companies, and lets a farm manager ask for deletion. A company is a `subscriptions` row,
 * optionally joined to a customer and to one linked login. Routes that touch a single account
 * mostly go through `withAccount`, which reads it, runs the change and reads it again for the
 * answer. Work on the accounts runs inside `withoutPolicies`, whereas the lists of a company's
 * farms, employees and investors are read by acting for that company. The order of the routes
 * matters, because the administrator check covers only those registered after it.
 */
import { Hono } from 'hono'
import { searchPattern } from '../../../src/lib/text/search'
import { actFor, isOperatorsAdmin } from '../request/acting-for'
import {
  requireRole,
  type ApiContext,
  type Db,
  type Env,
  refuse,
  refuseForbidden,
} from '../request/context'
import { changeAddress, createLogin, endSessions, setPassword } from '../people/logins'
import {
  bodyOf,
  changeRecord,
  createRecord,
  type Kind,
  readAll,
  wholeNumber,
} from '../records/records'
import {
  refuseAdministrator,
  linkLogin,
  loginsOf,
  restoreLogins,
  suspendLogins,
} from './linked-login'
import { support } from './support'

/**
 * The linked login is left out on purpose of these fields: it changes only through `linkLogin`.
 */
const subscriptionKind: Kind = {
  table: 'subscriptions',
  fields: ['customer_id', 'notes'],
  links: { customer_id: 'customers' },
}

/**
 * The left joins keep accounts that have no customer or no login. In that case the `case` yields
 * null instead of an object full of nulls. Callers append their own `where`, so the text has to
 * end with the joins.
 */
const ACCOUNTS = `select account.id, customer_id, linked_user_id, account.notes,
    deletion_requested_at, account.created_at,
    case when customer.id is not null then jsonb_build_object('full_name', customer.full_name,
      'phone', customer.phone, 'customer_code', customer_code) end as customer_info,
    case when login.id is not null then jsonb_build_object('full_name', login.full_name,
      'email', login.email, 'role', role, 'is_active', is_active) end as linked_user_info
  from subscriptions account
    left join customers customer on customer.id = customer_id
    left join profiles login on login.id = linked_user_id`

/**
 * Each element is matched separately, so one hit is enough, and a null element simply doesn't
 * match.
 */
const SEARCHED = `array[account.id::text, account.notes, login.full_name, login.email,
  customer.full_name, customer.phone]`

type Account = { id: string; linked_user_id: string | null }

const readAccount = (db: Db, id: unknown) =>
  db.requireRow<Account>(`${ACCOUNTS} where account.id = $1`, [id])

/** Runs `work` without the policies on the requested account, and answers the account after it. */
async function withAccount(context: ApiContext, work?: (account: Account) => Promise<unknown>) {
  const { db } = context.var
  const read = () => readAccount(db, context.req.param('id'))
  // The first read gives `work` the current account and stops at an unknown id before anything
  // changes; the second picks up the changes. Without `work` the optional call skips its argument
  // too, so a plain GET reads once.
  const data = await db.withoutPolicies(async () => {
    await work?.(await read())
    return read()
  })
  return context.json({ data })
}

const loginOf = ({ linked_user_id }: Account) =>
  linked_user_id ?? refuse(404, 'لا يوجد حساب دخول مرتبط بهذا الاشتراك')

async function readOfCompany(context: ApiContext, table: string, select: string) {
  // `select` names no company, so acting for the requested one has to come first: it decides whose
  // rows `readAll` finds.
  await actFor(context, context.req.param('id'))
  return readAll(context, { table, select })
}

/** The subscriber companies, which the operator's own administrators manage. */
export const subscriptions = new Hono<Env>()
  /**
   * From the company's linked login, this locks all logins of the company at once; its data stay until
   * it is deleted. Any other farm manager locks only their own login.
   */
  .post('/request-deletion', async (context) => {
    // Registered before the administrator check below, which would otherwise turn farm managers
    // away.
    requireRole(context, ['farm_manager'])
    const { db, caller } = context.var
    await db.withoutPolicies(async () => {
      const company = await db.row<{ id: string }>(
        `select id from subscriptions where linked_user_id = $1`,
        [caller.id],
      )
      if (company) await suspendLogins(db, company.id)
      else await db.rows(`update profiles set is_active = false where id = $1`, [caller.id])
    })
    return context.json({})
  })
  .use(async (context, next) => {
    // Guards the routes from here on, including those of `support`.
    if (!isOperatorsAdmin(context.var.caller)) refuseForbidden()
    await next()
  })
  .route('/', support)
  .get('/', async (context) => {
    const { db } = context.var
    const { search, ...asked } = context.req.query()
    // A missing page or a page of 0 becomes 1.
    const page = wholeNumber(asked.page) || 1
    // The default is 50 and the ceiling 200, so a request for 500 gets 200. Page 3 at 50 a page
    // skips (3 - 1) * 50 = 100 accounts.
    const page_size = Math.min(wholeNumber(asked.page_size) || 50, 200)
    // Sorting by id after the creation time fixes the order of accounts created at the same
    // moment, which could otherwise repeat or go missing between pages.
    const data = await db.withoutPolicies(() =>
      db.rows(
        `${ACCOUNTS} where exists (select from unnest(${SEARCHED}) text where text ~* $1)
         order by account.created_at desc, account.id limit $2 offset $3`,
        [searchPattern(search), page_size, (page - 1) * page_size],
      ),
    )
    return context.json({ data, meta: { page, page_size } })
  })
  .post('/', async (context) => {
    const { db } = context.var
    const body = await bodyOf(context)
    const data = await db.withoutPolicies(async () => {
      // The account comes first because `createLogin` needs its id. Notes sent in the body replace
      // the null.
      const { id } = await createRecord<Account>(db, subscriptionKind, { notes: null, ...body })
      if (body.flow === 'create_new_account') {
        const login = {
          email: body.new_user_email,
          password: body.new_user_password,
          full_name: body.new_user_full_name,
          role: body.new_user_role ?? 'farm_manager',
        }
        // Refuses the role before any login is created with it.
        refuseAdministrator(login.role)
        await linkLogin(db, id, await createLogin(db, login, id))
      }
      // Read again so that the answer includes the customer and the login just linked.
      return readAccount(db, id)
    })
    return context.json({ data }, 201)
  })
  .get('/:id', (context) => withAccount(context))
  .patch('/:id', (context) =>
    withAccount(context, async ({ id }) => {
      const { db } = context.var
      const { notes, linked_user_id } = await bodyOf(context)
      // Only an absent field is left alone; null counts as a value and is passed on.
      if (linked_user_id !== undefined) await linkLogin(db, id, linked_user_id)
      if (notes !== undefined) await changeRecord(db, subscriptionKind, { id }, { notes })
    }),
  )
  .patch('/:id/account', (context) =>
    withAccount(context, async (account) => {
      const { db } = context.var
      // Answers 404 before any change if the account has no login.
      const id = loginOf(account)
      const { email, full_name } = await bodyOf(context)
      if (email !== undefined) await changeAddress(db, id, email)
      // The kind given here lists only the name, so this route can't change another column of the
      // profile.
      if (full_name !== undefined)
        await changeRecord(db, { table: 'profiles', fields: ['full_name'] }, { id }, { full_name })
    }),
  )
  .post('/:id/reset-password', (context) =>
    withAccount(context, async (account) => {
      const { db } = context.var
      await setPassword(db, loginOf(account), (await bodyOf(context)).new_password)
      // Ends the sessions opened under the old password, but only after the new one has been
      // accepted.
      await endSessions(db, loginOf(account))
    }),
  )
  .post('/:id/restore', (context) =>
    withAccount(context, ({ id }) => restoreLogins(context.var.db, id)),
  )
  .delete('/:id', async (context) => {
    const { db, files, afterCommit } = context.var
    const id = context.req.param('id')
    await db.withoutPolicies(async () => {
      // The logins and files are collected while the company still exists, since they are found
      // through its id.
      const logins = await loginsOf(db, id)
      const stored = await db.rows<{ id: string }>(
        `select id from files where subscription_id = $1`,
        [id],
      )
      // Deleting has to return a row, so an unknown id stops here, before any login is deleted.
      await db.requireRow(`delete from subscriptions where id = $1 returning id`, [id])
      await db.rows(`delete from auth.users where id = any($1)`, [logins])
      // Removing a file can't be rolled back with the transaction, so it waits for the commit.
      for (const file of stored) afterCommit.push(() => files.remove(file.id))
    })
    return context.body(null, 204)
  })
  .get('/:id/farms', async (context) => {
    // `project_count` leaves out archived projects, and a farm without projects gets 0.
    const data = await readOfCompany(
      context,
      'farms',
      `id, farm_code, flow_type, status, name, owner_name, city, region, area_total,
       establishment_date, management_start_date,
       (select count(*)::int from farm_projects where farm_id = farms.id and archived_at is null)
         as project_count`,
    )
    return context.json({ data, total: data.length })
  })
  .get('/:id/employees', async (context) =>
    context.json({
      data: await readOfCompany(
        context,
        'employees',
        'id, full_name, role_title, phone, employee_code',
      ),
    }),
  )
  .get('/:id/investors', async (context) =>
    context.json({
      data: await readOfCompany(context, 'customers', 'id, full_name, phone, customer_code'),
    }),
  )
