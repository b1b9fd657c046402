import { isFaultReport, isKnownWork } from '../../src/features/equipment/maintenance'
import { ADMIN_LIKE_ROLES } from '../../src/lib/roles'
import type { ApiContext, Db } from './request/context'
import { changeRecord } from './records/records'

type Entry = { date: string; type: string; next_maintenance: string | null }

/**
 * When something was last maintained and when it is due, from its whole log in the order of the days.
 * An entry without a next date removes the due one only if it is a known kind of work, done on the
 * due day or later.
 */
export function maintenanceDates(log: readonly Entry[]) {
  let last: string | null = null
  let due: string | null = null
  for (const { date, type, next_maintenance } of log) {
    if (isFaultReport(type)) continue
    last = date
    if (next_maintenance) due = next_maintenance
    else if (due && date >= due && isKnownWork(type)) due = null
  }
  return { last_maintenance: last, next_maintenance: due }
}

const logs = {
  assets: `select maintenance_date as date, maintenance_type as type, next_maintenance
    from asset_maintenance_logs where asset_id = $1`,
  farm_equipment: `select date, type, next_maintenance
    from equipment_maintenance_logs where equipment_id = $1`,
}

/** Offline entries arrive late, so the dates are worked out from the whole log each time. */
export async function updateMaintenanceDates(db: Db, table: keyof typeof logs, id: unknown) {
  const dates = maintenanceDates(
    await db.rows<Entry>(`${logs[table]} order by date, created_at`, [id]),
  )
  await changeRecord(db, { table, fields: Object.keys(dates) }, { id }, dates)
}

/** Call it inside `withoutPolicies`, because whoever reports a fault may not see the managers. */
export const notifyOfFault = ({ var: { db, caller } }: ApiContext, fault: string) =>
  db.rows(
    `insert into notifications (user_id, type, title, body)
     select id, 'equipment_fault', 'بلاغ عطل', $1 from profiles
     where role = any($2) and is_active and subscription_id is not distinct from $3`,
    [fault, ADMIN_LIKE_ROLES, caller.subscriptionId],
  )
