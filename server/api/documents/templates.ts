/*
 * Serves the templates that office roles keep for their documents, through the common record
 * routes plus one route that counts each use of a template.
 */
import { Hono } from 'hono'
import { OFFICE_ROLES } from '../../../src/lib/roles'
import { requireRole, type Env } from '../request/context'
import { recordRoutes } from '../records/record-routes'

export const templates = new Hono<Env>()
  .patch('/:id/use', async (context) => {
    requireRole(context, OFFICE_ROLES)
    // The database adds the one itself, so two uses at the same moment both count.
    const used = await context.var.db.requireRow(
      `update offer_templates set use_count = use_count + 1, last_used_at = now()
       where id = $1 returning *`,
      [context.req.param('id')],
    )
    return context.json(used)
  })
  .route(
    '/',
    recordRoutes({
      table: 'offer_templates',
      list: 'unpaged',
      fields: ['name', 'description', 'template_data'],
      writers: OFFICE_ROLES,
    }),
  )
