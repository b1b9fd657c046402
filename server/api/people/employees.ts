/*
 * Serves the permanent employees: their records, the lists for filters, a summary of their work,
 * and the link between an employee and a login. Generic record routes built from employeeKind do
 * the plain reading and writing, and call its hooks around a write. Linking and unlinking have
 * routes of their own, but change the record through the same kind. Both ways end in
 * updateLoginBranch, which keeps the branch of the login equal to that of the employee.
 */
import { Hono } from 'hono'
import { wholePercent } from '../../../src/lib/amount'
import { ADMIN_LIKE_ROLES } from '../../../src/lib/roles'
import { requireRole, type ApiContext, type Db, type Env, refuse } from '../request/context'
import { recordRoutes, type RoutedKind } from '../records/record-routes'
import { type Fields, changeRecord, liveRecord, readRecord } from '../records/records'
import { countAssignedWork, readAssignedWork } from './assigned-work'
import { noteInbox } from './employee-notes'
import { refuseSecondLink } from './second-link'

const employeeKind: RoutedKind = {
  table: 'employees',
  view: 'permanent_employees',
  select: `employees.*,
    (select jsonb_build_object('id', id, 'name', name, 'code', code) from branches
      where id = branch_id) as branch`,
  search: ['full_name', 'employee_code', 'role_title'],
  filters: ['status', 'branch_id'],
  fields: [
    ...['employee_code', 'full_name', 'national_id', 'phone', 'email', 'branch_id', 'role_title'],
    ...['direct_manager_id', 'department', 'join_date', 'contract_type', 'salary', 'id_verified'],
    ...['status', 'notes', 'user_id'],
  ],
  links: { branch_id: 'branches', direct_manager_id: 'employees', user_id: 'profiles' },
  writers: ADMIN_LIKE_ROLES,
  code: { column: 'employee_code', prefix: 'EMP' },
  // A new record has no stored row, so a live employee with this login refuses it. On a change the
  // record's own id is left out of the search, and saving the form with the same user_id passes.
  prepare: async (body, context, stored) => {
    if (body.user_id) await refuseSecondLink(context.var.db, 'employees', body.user_id, stored?.id)
    return body
  },
  afterWrite: updateLoginBranch,
}

/** Moves an employee's login to their branch: new records and a branch manager's figures go by it. */
async function updateLoginBranch({ var: { db } }: ApiContext, before?: Fields, employee?: Fields) {
  // The login keeps its own branch if the employee had none and gets none.
  if (!employee?.user_id || !(employee.branch_id || before?.branch_id)) return
  // Also writes null: an employee who moves from a branch to none takes the login's branch away
  // with them, since before.branch_id let the call get this far.
  await db.withoutPolicies(() =>
    db.rows(`update profiles set branch_id = $2 where id = $1`, [
      employee.user_id,
      employee.branch_id,
    ]),
  )
}

const idsInAddress = (context: ApiContext) => ({ id: context.req.param('id') ?? '' })

async function readSummary(db: Db, id: string) {
  const { total, inProgress, completed } = await countAssignedWork(db, id)
  // The farm's conditions stand in the join, so an employee without farms still gives one row,
  // with zeros. A farm counts once even if the employee is both its engineer and on its staff.
  // Customers are counted in a subquery because the join would multiply them. An archived employee
  // gives no row.
  const { establish, manage, customers } = await db.requireRow<
    Record<'establish' | 'manage' | 'customers', number>
  >(
    `select count(farms.id) filter (where flow_type = 'establish')::int as establish,
       count(farms.id) filter (where flow_type <> 'establish')::int as manage,
       (select count(*)::int from customers
         where assigned_employee_id = employee.id and archived_at is null) as customers
     from permanent_employees employee left join farms on farms.archived_at is null
       and (assigned_engineer_id = employee.id
         or farms.id in (select farm_id from farm_employees where employee_id = employee.id))
     where employee.id = $1 and employee.archived_at is null group by employee.id`,
    [id],
  )
  // Pending and cancelled work is left out. With 6 tasks, 3 completed and 1 in progress, begun is
  // 4: the level is medium, and the completion rate 3 of 6, or 50.
  const begun = completed + inProgress
  return {
    tasks_completed: completed,
    tasks_in_progress: inProgress,
    farms_managed: establish + manage,
    farms_by_flow_type: { establish, manage },
    assigned_customers: customers,
    completion_rate: wholePercent(completed, total),
    activity_level: begun >= 10 ? 'high' : begun >= 3 ? 'medium' : 'low',
  }
}

/**
 * Passes no former record, so a login keeps its own branch when the employee has none. After
 * unlinking, the changed record has no user_id, and updateLoginBranch returns without writing.
 */
const link = async (context: ApiContext, user_id: unknown) =>
  updateLoginBranch(
    context,
    undefined,
    await changeRecord(context.var.db, employeeKind, idsInAddress(context), { user_id }),
  )

/**
 * The first matching route answers, so the fixed paths must precede recordRoutes, whose path for a
 * single id would take "departments" for one.
 */
export const employees = new Hono<Env>()
  .route('/notes', noteInbox)
  .get('/departments', async (context) => {
    // The comparison with '' drops null departments too, because null <> '' isn't true in SQL.
    const rows = await context.var.db.rows(
      `select distinct department from employees
       where department <> '' and archived_at is null order by department`,
    )
    return context.json(rows.map(({ department }) => department))
  })
  .get('/filter-list', async (context) =>
    context.json({
      data: await context.var.db.rows(
        `select id, user_id, full_name from employees
         where archived_at is null order by full_name, id`,
      ),
    }),
  )
  .get('/:id/summary', async (context) =>
    context.json(await readSummary(context.var.db, context.req.param('id'))),
  )
  .get('/:id/tasks', async (context) => {
    // The result isn't used: the read ends the request if the caller can't see this employee,
    // before any work is looked up.
    await readRecord(context, employeeKind, idsInAddress(context))
    const { db } = context.var
    const tasks = await readAssignedWork(db, context.req.param('id'), context.req.query('status'))
    return context.json({ tasks })
  })
  .post('/:id/link-user', async (context) => {
    requireRole(context, ADMIN_LIKE_ROLES)
    const { db } = context.var
    const employee = await liveRecord(db, 'employees', idsInAddress(context))
    // Capitals and outer spaces in the employee's address don't matter. An employee without an
    // address matches no account, as a comparison with null finds nothing, and gets the 404.
    const account =
      (await db.row(`select id, email from profiles where lower(email) = lower(trim($1))`, [
        employee.email,
      ])) ?? refuse(404, 'لا يوجد حساب مستخدم بهذا البريد الإلكتروني')
    // Leaves out this employee's own record, so linking the same account a second time passes.
    await refuseSecondLink(db, 'employees', account.id, employee.id)
    await link(context, account.id)
    return context.json({ linked: true, user_id: account.id, email: account.email })
  })
  .post('/:id/unlink-user', async (context) => {
    requireRole(context, ADMIN_LIKE_ROLES)
    await link(context, null)
    return context.json({})
  })
  .route('/', recordRoutes(employeeKind))
