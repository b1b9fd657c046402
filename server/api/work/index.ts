/*
 * Gathers the routes of all planned work into one Hono app and answers the employee's calendar
 * itself. `careTasks` is mounted at the root because its routes spell out their full paths, while
 * the others get a prefix. The calendar merges four tables into one list of events for a range of
 * dates.
 */
import { Hono } from 'hono'
import { isCalendarDate } from '../../../src/lib/dates'
import { type ApiContext, type Env, refuse } from '../request/context'
import { carePrograms } from './care-programs'
import { careTasks } from './care-tasks'
import { generalTasks } from './general-tasks'
import { agriculturalServices } from './services'
import { COUNTED_CARE, IS_MINE, IS_MY_TASK } from './work'

export { IS_MINE, IS_MY_TASK, IS_OPEN, requireInSight } from './work'

/** Everything that is planned for somebody to do. */
export const work = new Hono<Env>()
  .route('/', careTasks)
  .route('/care-programs', carePrograms)
  .route('/general-tasks', generalTasks)
  .route('/services', agriculturalServices)
  .get('/employee/calendar', async (context) => context.json({ events: await ownEvents(context) }))

/** The caller's own dated work. `farm_id` is null if the caller can't open that farm. */
function ownEvents({ req, var: { db } }: ApiContext) {
  const { from = '', to = '' } = req.query()
  // Both days are checked before the query. `between` includes both ends, so the same day given
  // twice asks for that one day.
  if (!isCalendarDate(from) || !isCalendarDate(to)) refuse(400, 'التاريخ غير صالح')
  // The selects of the union match by position, so a new column must be added to all four in the
  // same place. Work without a date never passes `between`. The test for archived farms stands in
  // the join and not in `where`, which keeps events that have no farm to open.
  return db.rows(
    `select event.id, type, event.status, event.title, date, farms.id as farm_id,
       name_of_farm(farm_id, my_subscription()) as farm_name
     from (
       select id, 'task' as type, status, title, due_date as date, farm_id
         from general_tasks where archived_at is null and ${IS_MY_TASK}
       union all
       select id, 'care_task', status, title, scheduled_date, farm_id from monthly_care_tasks
         where ${COUNTED_CARE} and ${IS_MINE}
           and name_of_farm(farm_id, subscription_id) is not null
       union all
       select id, 'service', status, title, scheduled_date, farm_id
         from agricultural_services where archived_at is null and ${IS_MINE}
       union all
       select id, 'daily_record', null,
           coalesce((select name from farm_projects where id = project_id), 'قيد عام'),
           record_date, farm_id
         from daily_records where entered_by = auth.uid()
     ) event left join farms on farms.id = farm_id and farms.archived_at is null
     where date between $1 and $2 order by date, type desc, event.id`,
    [from, to],
  )
}
