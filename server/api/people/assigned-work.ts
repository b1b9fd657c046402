import type { Db } from '../request/context'
import { COUNTED_CARE } from '../work/work'

/**
 * The work given to an employee's record or to their login account: both are the same person.
 * Finished care counts even when it was archived with its month.
 */
const ASSIGNED_WORK = `
  select id, title, priority, due_date, farm_id, source,
    case when status in ('in_progress', 'completed', 'cancelled') then status else 'pending' end
      as status
  from ids_of_person($1) assignee join (
    select id, title, status, priority, due_date, farm_id, assigned_to, 'general' as source
      from general_tasks where archived_at is null
    union all
    select id, title, status, priority, scheduled_date, farm_id, assigned_to, 'farm'
      from monthly_care_tasks
      where ${COUNTED_CARE} and farm_id in (select id from farms where archived_at is null)
    union all
    select id, title, status, null, scheduled_date, farm_id, assigned_to, 'service'
      from agricultural_services where archived_at is null
  ) work on assigned_to = assignee`

/** `person` is the id of an employee's record or of a login account. Open work comes first. */
export const readAssignedWork = (db: Db, person: string, status?: string) =>
  db.rows(
    `select id, title, priority, due_date, farm_id, source, status,
       (select jsonb_build_object('name', name) from farms where id = farm_id) as farm
     from (${ASSIGNED_WORK}) work where $2::text is null or status = $2
     order by case when status in ('pending', 'in_progress') then coalesce(due_date, 'infinity') end,
       due_date desc nulls last, id`,
    [person, status ?? null],
  )

type Count = Record<'total' | 'pending' | 'inProgress' | 'completed', number>

export const countAssignedWork = (db: Db, person: string) =>
  db.requireRow<Count>(
    `select count(*)::int as total,
       count(*) filter (where status = 'pending')::int as pending,
       count(*) filter (where status = 'in_progress')::int as "inProgress",
       count(*) filter (where status = 'completed')::int as completed
     from (${ASSIGNED_WORK}) work`,
    [person],
  )
