import { Hono } from 'hono'
import type { Env } from '../context'

export const farmEquipment = new Hono<Env>().get('/', async (context) =>
  context.json({
    data: await context.var.db.rows(
      `select equipment.*, full_name as assigned_employee_name
       from farm_equipment equipment
       left join employees on employees.id = assigned_employee_id
       where farm_id = $1 order by equipment.created_at, equipment.id`,
      [context.req.param('farm')],
    ),
  }),
)
