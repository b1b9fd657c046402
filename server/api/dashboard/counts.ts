/*
 * Counts the company's farms, projects, tasks, services and people with one statement, which is
 * put together from `COUNTS` when the module loads. Each source becomes a subquery with a single
 * row, and `readCompanyCounts` runs them all with today's date as `$1`. The number of subscribers
 * comes from a separate query.
 */
import { today } from '../../../src/lib/dates'
import type { ApiContext } from '../request/context'
import { COUNTED_CARE, IS_OPEN } from '../work/work'
import { LIVE_FARMS } from './live-farms'

const IS_DONE = `status = 'completed'`
/**
 * The year counts as well: 1 and 31 March of one year match, but not March of the year before.
 */
const THIS_MONTH = `date_trunc('month', scheduled_date) = date_trunc('month', $1::date)`

/** Each source is read once for all of its counts. */
const COUNTS: [source: string, counts: Record<string, string>][] = [
  [
    'live_farms',
    {
      farms_total_count: 'true',
      farms_establish_count: 'is_establishing',
      farms_manage_count: 'not is_establishing',
    },
  ],
  [
    'farm_projects join live_farms using (farm_id) where archived_at is null',
    { projects_establish_count: 'is_establishing', projects_manage_count: 'not is_establishing' },
  ],
  [
    `monthly_care_tasks join live_farms using (farm_id) where ${COUNTED_CARE}`,
    {
      care_completed_count: IS_DONE,
      care_pending_count: IS_OPEN,
      care_overdue_count: `${IS_OPEN} and scheduled_date < $1::date`,
      care_completed_this_month: `${IS_DONE} and ${THIS_MONTH}`,
      care_pending_this_month: `${IS_OPEN} and ${THIS_MONTH}`,
    },
  ],
  [
    'general_tasks where archived_at is null',
    {
      // Without the overdue tasks, which the home screen adds to these.
      open_tasks: `${IS_OPEN} and (due_date < $1::date) is not true`,
      overdue_tasks: `${IS_OPEN} and due_date < $1::date`,
      completed_tasks: IS_DONE,
    },
  ],
  [
    'agricultural_services where archived_at is null',
    {
      services_count: 'true',
      services_completed_count: IS_DONE,
      services_in_progress_count: `status = 'in_progress'`,
    },
  ],
  [
    'customers where archived_at is null',
    {
      customers_count: 'true',
      investors_count: `type = 'investor'
        or id in (select investor_id from farms where archived_at is null)`,
    },
  ],
  ['employees where archived_at is null', { employees_count: 'true' }],
]

const sources = COUNTS.map(([source, counts], place) => {
  const columns = Object.entries(counts).map(
    ([name, condition]) => `count(*) filter (where ${condition})::int as ${name}`,
  )
  // An aggregate without grouping gives exactly one row, even from an empty source. So the
  // subqueries can be joined by commas without multiplying rows.
  return `(select ${columns.join(', ')} from ${source}) source_${place}`
})

/**
 * The `select *` puts all counts into one row, so their names must differ across all sources.
 */
const STATEMENT = `with ${LIVE_FARMS} select * from ${sources.join(', ')}`

export async function readCompanyCounts({ var: { db, caller } }: ApiContext) {
  const counts = await db.requireRow(STATEMENT, [today()])
  // A subscriber's own company has no subscribers to count, so it gets 0 without a query. For the
  // others the policies are lifted for this one count only.
  const subscribers = caller.subscriptionId
    ? { subscribers_count: 0 }
    : await db.withoutPolicies(() =>
        db.requireRow(`select count(*)::int as subscribers_count from subscriptions
          where deletion_requested_at is null`),
      )
  return { ...counts, ...subscribers }
}
