/*
 * Manages the phases of a farm's establishment. `/bulk` adds the phases a farm lacks, `/sync`
 * brings one standard phase in line with the infrastructure checklist, and PATCH lets site workers
 * report progress without opening the other fields to them. The handlers first resolve the live
 * farm through `liveParents`, and its `farm_id` then limits what they read and write. They stand
 * before the shared routes, which would otherwise get the PATCH first.
 */
import { Hono } from 'hono'
import { isRecord } from '../../../src/lib/json'
import {
  syncedFrom,
  type InfrastructureItem,
  itemOf,
} from '../../../src/features/establishment/checklist/infra-items'
import {
  type FarmPhase,
  missingPhases,
  STANDARD_PHASES,
  withCompletion,
} from '../../../src/features/establishment/phases/phases'
import {
  FARM_MANAGE_ROLES,
  FARM_WORK_ROLES,
} from '../../../src/features/farm-records/farm/farm-rights'
import { requireRole, type Env, isCustomer, refuse } from '../request/context'
import { liveParents, recordRoutes, type RoutedKind } from '../records/record-routes'
import {
  type Fields,
  bodyOf,
  changeRecord,
  createRecord,
  liveRecord,
  readAll,
} from '../records/records'

const SITE_FIELDS = ['completion_pct', 'images']

const phaseKind: RoutedKind = {
  table: 'farm_phases',
  parentTables: { farm: 'farms' },
  list: 'array',
  writers: FARM_MANAGE_ROLES,
  order: 'place',
  // The cost has to be released explicitly: a flag of null hides it from customers just as false
  // does.
  redact: (phase, caller) =>
    isCustomer(caller) && !phase.show_cost_to_investor
      ? { ...phase, phase_cost: undefined }
      : phase,
  prepare: (body) => withCompletion(body),
  fields: [
    'phase_type',
    'title',
    'status',
    'completion_pct',
    'phase_cost',
    'show_cost_to_investor',
    'completed_at',
    'notes',
    'images',
  ],
}

export const farmPhases = new Hono<Env>()
  .post('/bulk', async (context) => {
    requireRole(context, FARM_MANAGE_ROLES)
    const farm = await liveParents(context, phaseKind)
    const { phases } = await bodyOf(context)
    const wanted = Array.isArray(phases) ? phases.filter(isRecord) : []
    const added = []
    // The stored phases are read once, before the first insert. The answer lists just the added
    // ones, so a repeated request may get [].
    for (const phase of missingPhases(wanted, await readAll(context, phaseKind, farm)))
      added.push(await createRecord(context.var.db, phaseKind, phase, farm))
    return context.json(added, 201)
  })
  // Brings a phase in line with its sections of the infrastructure checklist, after one was saved.
  .post('/sync', async (context) => {
    requireRole(context, FARM_WORK_ROLES)
    const { db } = context.var
    const farm = await liveParents(context, phaseKind)
    const body = await bodyOf(context)
    const standard =
      STANDARD_PHASES.find((phase) => phase.phase_type === body.phase_type) ??
      refuse(400, 'نوع المرحلة غير معروف')
    const { phase_type } = standard
    const phases = (await readAll(context, phaseKind, farm)) as unknown as FarmPhase[]
    const stored = phases.find((phase) => phase.phase_type === phase_type)
    // A sync may have waited on a phone, so the cost comes from the sections as they are now.
    const items = await db.rows<InfrastructureItem>(
      'select * from farm_infrastructure where farm_id = $1 order by created_at',
      [farm.farm_id],
    )
    const item = itemOf(items, String(body.infra_key))
    const { status, completion_pct } = body
    // Once the section is stored, cost and notes are derived from the checklist; before that, the
    // request's own values stand in.
    const { phase_cost, notes }: Fields = item ? syncedFrom(items, phase_type) : body
    // A section that hasn't arrived yet adds its cost when it does. On a managed farm a phase may cost
    // more than its sections, and keeps that cost.
    const { flow_type } = await db.requireRow('select flow_type from farms where id = $1', [
      farm.farm_id,
    ])
    // `== null` covers a phase that doesn't exist yet and one without a cost, but a cost of 0
    // counts as set. With 5000 stored, a 'manage' farm keeps 5000, while another farm takes the
    // sections' cost.
    const followsSections = stored?.phase_cost == null || flow_type !== 'manage'
    // If the request names a section that isn't stored, the cost stays untouched; if it names
    // none, the body's cost is taken.
    const takesCost = item ? followsSections : !body.infra_key
    // Without a status the progress is left out altogether, so a `completion_pct` sent alone is
    // ignored here.
    const progress = status === undefined ? {} : { status, completion_pct }
    const change = {
      phase_type,
      notes,
      ...withCompletion(progress, stored),
      ...(takesCost && { phase_cost }),
    }
    // For a new phase `standard` is spread last, so its fields win over those of the request.
    return stored
      ? context.json(await changeRecord(db, phaseKind, { id: stored.id }, change))
      : context.json(await createRecord(db, phaseKind, { ...change, ...standard }, farm), 201)
  })
  .patch('/:id', async (context) => {
    const { db } = context.var
    const body = await bodyOf(context)
    // { completion_pct: 40 } is site work, but adding `status` demands a managing role. An empty
    // body passes as site work, since `every` holds for an empty list.
    const isSiteWork = Object.keys(body).every((field) => SITE_FIELDS.includes(field))
    requireRole(context, isSiteWork ? FARM_WORK_ROLES : FARM_MANAGE_ROLES)
    // The farm is part of the condition, so a phase can't be changed through another farm's
    // address.
    const where = { ...(await liveParents(context, phaseKind)), id: context.req.param('id') }
    const stored = await liveRecord<FarmPhase>(db, phaseKind.table, where)
    return context.json(await changeRecord(db, phaseKind, where, withCompletion(body, stored)))
  })
  .route('/', recordRoutes(phaseKind))
