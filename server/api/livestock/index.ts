/*
 * Mounts the registers of mothers and births and sells animals by the head. Its own two routes
 * start with `projectToChange`, which checks the role and loads the project. A sale is then read,
 * compared with the herd and written to the project, the daily records and the audit log. The
 * refusals for a bad sale come before the first write, so that such a sale leaves the herd as it
 * was.
 */
import { Hono } from 'hono'
import { FARM_WORK_ROLES } from '../../../src/features/farm-records/farm/farm-rights'
import { readHerd, wasCounted } from '../../../src/features/farm-records/herd/herd'
import {
  herdAfterSale,
  type LivestockSale,
  saleKindsOf,
  saleRecord,
} from '../../../src/features/farm-records/herd/herd-sale'
import type { FarmProject } from '../../../src/features/farm-records/project/project'
import { isCalendarDate } from '../../../src/lib/dates'
import { enteredAt } from '../request/entered-at'
import { requireRole, type ApiContext, type Env, refuse } from '../request/context'
import { bookRecord } from '../daily/daily-records'
import { readProjectSums } from '../daily/project-summaries'
import { liveParents } from '../records/record-routes'
import { type Fields, bodyOf, liveRecord } from '../records/records'
import { changeHerd } from './herd'
import { births, breedingAnimals, ofProject } from './registers'

/** The registers of a project that keeps animals, and its sales by the head. */
export const livestock = new Hono<Env>()
  .route('/mothers', breedingAnimals)
  .route('/births', births)
  // Fills no empty register: animals made up from the counts would have no tags.
  .post('/sync-livestock', async (context) => {
    // The role and the project are still checked, so the route answers with the same refusals as a
    // sale.
    await projectToChange(context)
    return context.body(null, 204)
  })
  .post('/livestock-sale', async (context) => {
    const { db, caller } = context.var
    const project = await projectToChange(context)
    const sale = readSale(await bodyOf(context))
    // The moment of entry and the day of the sale decide whether the last count already leaves
    // these animals out.
    const entryTime = { at: enteredAt(context), day: sale.date }
    // The kinds on sale depend on the type of project: a ewe can't be sold from a herd of cows.
    const kind =
      saleKindsOf(project.project_type).find(({ saleType }) => saleType === sale.sale_type) ??
      refuse(400, 'هذا النوع لا يُباع من هذا المشروع')
    const sums = await readProjectSums(db, project.farm_id)
    const recorded = sums.find(({ project_id }) => project_id === project.id)
    const available = readHerd(project, recorded).limits[kind.group]
    // Animals sold before the last count are not in its number, which therefore sets no limit.
    if ((sale.count ?? 0) > available && !wasCounted(project, entryTime))
      refuse(409, `الكمية تتجاوز الرصيد المتاح (${available} رأس)`)
    // A calf sold by its `newborn_id` has no count and passes the limit above, so its absence or
    // earlier sale shows only here.
    const booked =
      herdAfterSale(project, sale, new Date(), entryTime) ??
      refuse(409, 'هذا العجل مُباع أو غير موجود')

    await changeHerd(db, project.id, () => booked)
    // The daily record is made from the same revenue entry that the project stores, so both tell
    // of one sale.
    await bookRecord(context, saleRecord(project, booked.revenue))
    await db.withoutPolicies(() =>
      db.rows(
        `insert into audit_logs
           (subscription_id, user_id, user_name, action, entity_type, entity_id, entity_label)
         select subscription_id, id, full_name, 'livestock_sale', 'farm_projects', $2, $3
         from profiles where id = $1`,
        [caller.id, project.id, project.name],
      ),
    )
    return context.json(booked.revenue, 201)
  })

/**
 * The role is checked before anything is read.
 */
async function projectToChange(context: ApiContext) {
  requireRole(context, FARM_WORK_ROLES)
  const { project_id } = await liveParents(context, { ...ofProject, table: 'farm_projects' })
  return liveRecord<FarmProject>(context.var.db, 'farm_projects', { id: project_id })
}

/**
 * Price and date may be missing, but are refused if present and invalid. A price of 0 is valid,
 * and a missing one is stored as null.
 */
function readSale({ sale_type, count, newborn_id, price, date, notes }: Fields): LivestockSale {
  if (price != null && !(typeof price === 'number' && price >= 0)) refuse(400, 'السعر غير صالح')
  if (date != null && !isCalendarDate(String(date))) refuse(400, 'التاريخ غير صحيح')
  const sale = {
    sale_type: String(sale_type),
    price: price ?? null,
    ...(date != null && { date: String(date) }),
    notes: notes ? String(notes) : undefined,
  }
  // The id counts only for a calf. Every other sale needs a whole number above 0, so 0.5 and the
  // text "3" are both refused.
  if (newborn_id && sale_type === 'calf') return { ...sale, newborn_id: String(newborn_id) }
  const isCount = typeof count === 'number' && Number.isInteger(count) && count > 0
  return isCount ? { ...sale, count } : refuse(400, 'العدد غير صالح')
}
