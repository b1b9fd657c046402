import { Hono } from 'hono'
import { allow, isOutsider, type ApiContext, type Env } from '../context'
import { bodyOf, changeRecord, isBody, type Body, type Kind } from '../records'
import { FARM_MANAGE_ROLES } from '../../../src/features/farms/vocabulary/farm-rights'

export const projectKind: Kind = {
  table: 'farm_projects',
  fields: `project_type name area quantity unit status is_completed details notes founding_capital
    start_date end_date planting_date harvest_date show_costs_to_investor show_revenue_to_investor
    show_profit_to_investor data`.split(/\s+/),
}

export const farmProjects = new Hono<Env>()
  .get('/', async (context) =>
    context.json(await readProjects(context, context.req.param('farm') ?? '')),
  )
  .patch('/:project', async (context) => {
    allow(context, FARM_MANAGE_ROLES)
    const where = { id: context.req.param('project'), farm_id: context.req.param('farm') }
    return context.json(
      await changeRecord(context.var.db, projectKind, where, await bodyOf(context)),
    )
  })

/** The farm's live projects; an investor gets the figures that are shown to investors. */
export async function readProjects(context: ApiContext, farmId: string) {
  const { db, caller } = context.var
  const projects = await db.rows(
    `select * from farm_projects where farm_id = $1 and archived_at is null order by created_at, id`,
    [farmId],
  )
  return isOutsider(caller) ? projects.map(withoutHiddenFigures) : projects
}

const costs = ['founding_capital', 'costs', 'direct_cost', 'cost_method']
const revenue = ['revenues', 'production_entries']

function withoutHiddenFigures(project: Body): Body {
  const hidden = [
    ...(project.show_costs_to_investor === false ? costs : []),
    ...(project.show_revenue_to_investor === false ? revenue : []),
  ]
  const without = (fields: Body) =>
    Object.fromEntries(Object.entries(fields).filter(([name]) => !hidden.includes(name)))
  return { ...without(project), data: isBody(project.data) ? without(project.data) : null }
}
