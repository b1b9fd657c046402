import { Hono } from 'hono'
import { PHASE_PRESETS } from '../../../src/features/establishment/phases'
import { FARM_MANAGE_ROLES } from '../../../src/features/farm-records/farm-rights'
import { allow, type Env, isOutsider, refuse } from '../context'
import { liveParents, recordRoutes, type RoutedKind } from '../record-routes'
import { type Body, bodyOf, changeRecord, createRecord, isBody } from '../records'

const phaseKind: RoutedKind = {
  table: 'farm_phases',
  under: { farm: 'farms' },
  writers: FARM_MANAGE_ROLES,
  list: 'bare',
  order: 'place',
  shown: (phase, caller) =>
    isOutsider(caller) && !phase.show_cost_to_investor
      ? { ...phase, phase_cost: undefined }
      : phase,
  prepare: withCompletion,
  fields:
    `phase_type title status completion_pct phase_cost show_cost_to_investor completed_at notes
    images`.split(/\s+/),
}

export const farmPhases = new Hono<Env>()
  .post('/bulk', async (context) => {
    allow(context, FARM_MANAGE_ROLES)
    const { db } = context.var
    const { farm_id } = await liveParents(context, phaseKind)
    const { phases } = await bodyOf(context)
    const there = await db.rows<{ title: string }>(
      `select title from farm_phases where farm_id = $1`,
      [farm_id],
    )
    const titles = new Set(there.map(({ title }) => nameOf(title)))
    const added = []
    for (const phase of Array.isArray(phases) ? phases.filter(isBody) : [])
      if (!titles.has(nameOf(phase.title)))
        added.push(await createRecord(db, phaseKind, phase, { farm_id }))
    return context.json(added, 201)
  })
  .post('/sync', async (context) => {
    allow(context, FARM_MANAGE_ROLES)
    const { db } = context.var
    const { farm_id } = await liveParents(context, phaseKind)
    const body = withCompletion(await bodyOf(context))
    const { phase_type } = body
    const there = await db.row<{ id: string }>(
      `select id from farm_phases where farm_id = $1 and phase_type = $2 order by place limit 1`,
      [farm_id, phase_type],
    )
    if (there) return context.json(await changeRecord(db, phaseKind, { id: there.id }, body))
    const title = PHASE_PRESETS.find((preset) => preset.phase_type === phase_type)?.title
    if (!title) refuse(400, 'نوع المرحلة غير معروف')
    return context.json(await createRecord(db, phaseKind, { ...body, title }, { farm_id }), 201)
  })
  .route('/', recordRoutes(phaseKind))

const nameOf = (title: unknown) => String(title).trim().toLowerCase()

/** Progress, state and the time of completion follow each other. */
function withCompletion(body: Body): Body {
  const now = new Date().toISOString()
  if (body.status === 'completed') return { completion_pct: 100, completed_at: now, ...body }
  if (body.status !== undefined) return { completed_at: null, ...body }
  if (body.completion_pct === undefined) return body
  const progress = Number(body.completion_pct)
  if (progress === 100) return { ...body, status: 'completed', completed_at: now }
  if (progress > 0) return { ...body, status: 'in_progress', completed_at: null }
  return { ...body, completed_at: null }
}
