import { Hono } from 'hono'
import { isOutsider, refuse, type Env } from './context'
import { archiveRecord, bodyOf, changeRecord, type Kind } from './records'

const careTaskKind: Kind = {
  table: 'monthly_care_tasks',
  fields:
    `task_type title description scheduled_date priority status completed_at completed_by notes
    images`.split(/\s+/),
}

/** Care tasks as people change them in the field, often sent long after. */
export const careTasks = new Hono<Env>()
  .use(async (context, next) => {
    if (isOutsider(context.var.caller)) refuse(403, 'ليست لديك صلاحية لهذا الإجراء')
    await next()
  })
  .patch('/:id', async (context) => {
    const where = { id: context.req.param('id') }
    return context.json(
      await changeRecord(context.var.db, careTaskKind, where, await bodyOf(context)),
    )
  })
  .delete('/:id', async (context) => {
    await archiveRecord(context.var.db, careTaskKind, context.req.param('id'))
    return context.body(null, 204)
  })
