import type { Db } from '../context'

/** Work is given to an employee's record or to their login account: both are the same person. */
const ASSIGNED_WORK = `
  select id, title, priority, due_date, farm_id, source,
    case when status in ('in_progress', 'completed', 'cancelled') then status else 'pending' end
      as status
  from (
    select id, title, status, priority, due_date, farm_id, assigned_to, archived_at,
      'general' as source from general_tasks
    union all
    select id, title, status, priority, scheduled_date, farm_id, assigned_to, archived_at, 'farm'
      from monthly_care_tasks
    union all
    select id, title, status, null, scheduled_date, farm_id, assigned_to, archived_at, 'service'
      from agricultural_services
  ) work
  where archived_at is null and assigned_to in (
    select $1::uuid
    union select user_id from employees where id = $1
    union select id from employees where user_id = $1)`

/** The work of a person, named by record or by account: what is open first, by its date. */
export const readAssignedWork = (db: Db, person: string, status?: string) =>
  db.rows(
    `select work.*, (select jsonb_build_object('name', name) from farms where id = farm_id) as farm
     from (${ASSIGNED_WORK}) work where $2::text is null or status = $2
     order by case when status in ('pending', 'in_progress') then coalesce(due_date, 'infinity') end,
       due_date desc nulls last, id`,
    [person, status ?? null],
  )

export const countAssignedWork = (db: Db, person: string) =>
  db.found<Record<'total' | 'pending' | 'inProgress' | 'completed', number>>(
    `select count(*)::int as total,
       count(*) filter (where status = 'pending')::int as pending,
       count(*) filter (where status = 'in_progress')::int as "inProgress",
       count(*) filter (where status = 'completed')::int as completed
     from (${ASSIGNED_WORK}) work`,
    [person],
  )
