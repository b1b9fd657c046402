/*
 * Serves customers, employees with their notes, and the requests of investors. Customers and
 * employees use the shared record routes, while notes and requests are lists with their own
 * queries, open only to the roles named in them.
 */
import { Hono } from 'hono'
import { ADMIN_LIKE_ROLES } from '../../src/lib/roles'
import { allow, type Env } from './context'
import { recordRoutes, type RoutedKind } from './record-routes'

export const customers = recordRoutes({
  table: 'customers',
  search: ['full_name', 'customer_code', 'phone'],
  filters: ['type', 'status', 'branch_id'],
  code: { column: 'customer_code', prefix: 'CLT' },
})

/**
 * The branch comes nested as an object, and is null when the employee has none.
 */
const employeeKind: RoutedKind = {
  table: 'employees',
  view: 'permanent_employees',
  answer: `employees.*,
    (select jsonb_build_object('id', id, 'name', name, 'code', code) from branches
      where id = branch_id) as branch`,
  search: ['full_name', 'employee_code', 'role_title'],
  filters: ['status', 'branch_id'],
  code: { column: 'employee_code', prefix: 'EMP' },
}

/**
 * The notes route is added before the record routes, so a route that takes an id can't read the
 * word notes as one.
 */
export const employees = new Hono<Env>()
  .get('/notes', async (context) => {
    allow(context, [...ADMIN_LIKE_ROLES, 'field_supervisor'])
    const { status, type } = context.req.query()
    // A filter left out of the address becomes null, which switches its condition off; without
    // either, all notes are listed.
    return context.json({
      data: await context.var.db.rows(
        `select note.*, jsonb_build_object(
             'full_name', full_name, 'employee_code', employee_code) as permanent_employees
         from employee_notes note join employees employee on employee.id = employee_id
         where ($1::text is null or note.status = $1) and ($2::text is null or type = $2)
         order by note.created_at desc, note.id`,
        [status ?? null, type ?? null],
      ),
    })
  })
  .route('/', recordRoutes(employeeKind))

export const investorRequests = new Hono<Env>().get('/', async (context) => {
  allow(context, ADMIN_LIKE_ROLES)
  return context.json({
    requests: await context.var.db.rows(
      `select request.*, (select jsonb_build_object('name', name) from farms where id = farm_id) as farms
       from investor_requests request where $1::text is null or status = $1
       order by created_at desc, id`,
      [context.req.query('status') ?? null],
    ),
  })
})
