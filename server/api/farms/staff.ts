/*
 * Assigns employees to a farm, lists and removes these assignments, and offers candidates for new
 * ones. An assignment is a row of `farm_employees` that links the two; removing it goes by the
 * assignment's id, not the employee's. Changes need a managing role.
 */
import { Hono } from 'hono'
import { FARM_MANAGE_ROLES } from '../../../src/features/farm-records/farm/farm-rights'
import { searchPattern } from '../../../src/lib/text/search'
import { requireRole, type Env, refuse } from '../request/context'
import { bodyOf, createRecord, type Kind, liveRecord, removeRecord } from '../records/records'

const assignmentKind: Kind = {
  table: 'farm_employees',
  fields: ['employee_id', 'role'],
  links: { employee_id: 'employees' },
}

/**
 * The list joins live employees only, so an archived one drops out of it although the assignment
 * row remains. The search for candidates matches name or code, ignoring case.
 */
export const farmStaff = new Hono<Env>()
  .get('/employees', async (context) =>
    context.json(
      await context.var.db.rows(
        `select assignment.*, full_name as employee_name, employee_code, role_title
         from farm_employees assignment
         join employees employee on employee.id = employee_id and archived_at is null
         where farm_id = $1 order by assigned_at, assignment.id`,
        [context.req.param('farm')],
      ),
    ),
  )
  .post('/employees', async (context) => {
    requireRole(context, FARM_MANAGE_ROLES)
    const { db } = context.var
    const farm_id = context.req.param('farm')
    const { employee_id, role } = await bodyOf(context)
    // Confirms the farm before anything is inserted for it.
    await liveRecord(db, 'farms', { id: farm_id })
    // The role plays no part in this check: an employee who is already on the farm is refused with
    // 409 even if the request gives another role.
    const isThere = await db.row(
      `select id from farm_employees where farm_id = $1 and employee_id = $2`,
      [farm_id, employee_id],
    )
    if (isThere) refuse(409, 'هذا الموظف معيّن في المزرعة من قبل')
    return context.json(
      await createRecord(db, assignmentKind, { employee_id, role }, { farm_id }),
      201,
    )
  })
  .delete('/employees/:assignment', async (context) => {
    requireRole(context, FARM_MANAGE_ROLES)
    // With the farm in the condition, an assignment can't be removed through the address of a
    // different farm.
    const where = { id: context.req.param('assignment'), farm_id: context.req.param('farm') }
    await removeRecord(context.var.db, assignmentKind, where)
    return context.body(null, 204)
  })
  /**
   * The active employees of the farm's branch; without a branch, of the company. Those who are
   * already assigned to the farm are among them.
   */
  .get('/available-employees', async (context) =>
    context.json(
      await context.var.db.rows(
        `select employee.id, full_name, role_title, employee_code
         from employees employee join farms on farms.id = $1
         where employee.archived_at is null and employee.status = 'active'
           and (farms.branch_id is null or employee.branch_id = farms.branch_id)
           and (full_name ~* $2 or employee_code ~* $2)
         order by full_name, employee.id`,
        [context.req.param('farm'), searchPattern(context.req.query('search'))],
      ),
    ),
  )
