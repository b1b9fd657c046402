/*
 * Lets people change and remove single care tasks, with the caller's role deciding how much. Those
 * with care rights may alter the plan and the outcome, other editors just the outcome, and
 * everybody else is refused.
 */
import { Hono } from 'hono'
import { farmRights } from '../../src/features/farm-records/farm-rights'
import { type Env, refuse } from './context'
import { archiveRecord, bodyOf, changeRecord, type Kind } from './records'

const execution = ['status', 'completed_at', 'completed_by', 'notes', 'images']
const plan = ['task_type', 'title', 'description', 'scheduled_date', 'priority']

/** What field staff may change: how the work went. */
const careTaskKind: Kind = { table: 'monthly_care_tasks', fields: execution }
/**
 * Takes the table from the narrower kind, so the two differ in their fields alone.
 */
const plannedTaskKind: Kind = { ...careTaskKind, fields: [...plan, ...execution] }

/** Care tasks as people change them in the field, often sent long after. */
export const careTasks = new Hono<Env>()
  .patch('/:id', async (context) => {
    const { canEdit, canEditCare } = farmRights(context.var.caller.role)
    if (!canEdit) refuse(403, 'ليست لديك صلاحية لهذا الإجراء')
    // The role picks the list of fields, so a new column stays closed to field staff until it
    // joins `execution`.
    const kind = canEditCare ? plannedTaskKind : careTaskKind
    const where = { id: context.req.param('id') }
    return context.json(await changeRecord(context.var.db, kind, where, await bodyOf(context)))
  })
  .delete('/:id', async (context) => {
    if (!farmRights(context.var.caller.role).canEditCare)
      refuse(403, 'ليست لديك صلاحية لهذا الإجراء')
    await archiveRecord(context.var.db, careTaskKind, { id: context.req.param('id') })
    return context.body(null, 204)
  })
