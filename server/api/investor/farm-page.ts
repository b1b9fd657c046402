/*
 * Puts together a customer's page of one farm: the farm, its projects with their sums, its tasks,
 * care and phases, and the caller's own requests. readOwnFarms comes first and decides whether the
 * farm is the caller's; the later reads build on the id it returned. Project rows then go through
 * shownProject, which joins them with their sums and leaves out what the project hides. The profit
 * is worked out from the full amounts before that, so it can be shown while costs or revenue are
 * not.
 */
import { readHerd } from '../../../src/features/farm-records/herd/herd'
import { type FarmProject, shownFigures } from '../../../src/features/farm-records/project/project'
import { projectSums } from '../../../src/features/farm-records/project/project-sums'
import {
  LIVESTOCK_TYPE_SET,
  TREE_TYPE_SET,
} from '../../../src/features/farm-records/project/project-types'
import { areaInDunums } from '../../../src/features/farm-records/project/units'
import { amountOf, roundMoney } from '../../../src/lib/amount'
import { type ApiContext, refuse } from '../request/context'
import { HIDES_PRODUCTION, readProjectSums } from '../daily/project-summaries'
import { withoutHiddenFigures } from '../farms/projects'
import type { Fields } from '../records/records'
import { COUNTED_CARE } from '../work/work'
import { monthsSince, readOwnFarms, readPhasesSummaries, SHOWN_TASKS } from './own-farms'

/** Trees count as bearing from this age on, or earlier by their project's status. */
const BEARING_YEARS = 4

type Project = FarmProject & { age_months: number | null; hides_production: boolean }

/**
 * The limit is 4 * 12 = 48 months: trees of 47 months don't count as bearing unless their status
 * says so, trees of 48 do.
 */
const treeFacts = ({ status, age_months }: Omit<Project, 'hides_production'>) => ({
  in_production:
    status === 'producing' || status === 'harvested' || amountOf(age_months) >= BEARING_YEARS * 12,
  production_threshold_years: BEARING_YEARS,
})

/**
 * `hides_production` is split off here so that it steers the answer without being part of it.
 */
function shownProject({ hides_production, ...project }: Project, sums: Fields) {
  const { showsCosts, showsRevenue, showsProfit } = shownFigures(project, true)
  const { records_count, total_production, unit, by_unit, ...money } = sums
  const { total_costs, total_revenue } = money
  // Adds the money typed into `data` to the recorded sums. It needs the project as it was read,
  // since withoutHiddenFigures may take those amounts out of `data`.
  const whole = projectSums(project.data, money)
  const shown = withoutHiddenFigures(project, hides_production)
  const { counts, born, ungrouped, total } = readHerd(project, sums)
  // The born are part of `counts.young` and have a field of their own, so they are taken out of
  // the lambs. With 6 lambs and 2 births, this gives 6 lambs and 2 newborns, not 8 and 2.
  const livestock_summary = {
    rams: counts.male,
    ewes: counts.female,
    // The summary has no number of its own for animals without a group.
    lambs: counts.young - born + ungrouped,
    newborns_count: born,
  }
  // The order matters: later keys replace those of `shown`. The area is converted to dunums, so
  // the old unit would be wrong beside it; as undefined it drops out of the JSON. Hidden figures
  // are missing from `production_summary` rather than 0.
  return {
    ...shown,
    area: areaInDunums(project),
    unit: undefined,
    show_costs_to_investor: showsCosts,
    show_revenue_to_investor: showsRevenue,
    show_profit_to_investor: showsProfit,
    ...(TREE_TYPE_SET.has(project.project_type) && treeFacts(project)),
    ...(LIVESTOCK_TYPE_SET.has(project.project_type) && { headcount: total }),
    ...(project.project_type === 'sheep' && {
      data: { ...(shown.data as Fields), livestock_summary },
    }),
    production_summary: {
      records_count,
      ...(!hides_production && { total_production, unit, ...(!!by_unit && { by_unit }) }),
      // To these totals the phone adds the money typed into the project; the profit has it already.
      ...(showsRevenue && { total_revenue }),
      ...(showsCosts && { total_costs }),
      ...(showsProfit && {
        net_profit: roundMoney(whole.revenue - whole.costs),
      }),
    },
  }
}

/** The page of one of the caller's farms, without what its tabs read themselves. */
export async function readFarmPage(context: ApiContext, farmId: string) {
  const { db, caller } = context.var
  const [farm] = await readOwnFarms(context, farmId)
  if (!farm) refuse(404, 'المزرعة غير موجودة')
  // Puts the farm's id first, so it is $1 in these queries and further values start at $2.
  const read = <Row = Fields>(sql: string, values: unknown[] = []) =>
    db.rows<Row>(sql, [farm.id, ...values])

  // `age_months` counts from the planting of trees, if it is known, or else from the earlier date.
  const projects = await read<Project>(
    `select id, name, project_type, status, area, unit, quantity, data, founding_capital,
       show_costs_to_investor, show_revenue_to_investor, show_profit_to_investor,
       ${HIDES_PRODUCTION},
       ${monthsSince(`case when project_type = any($2) then coalesce(planting_date, start_date)
         else least(planting_date, start_date) end`)} as age_months
     from farm_projects where farm_id = $1 and archived_at is null order by created_at, id`,
    [[...TREE_TYPE_SET]],
  )
  // Must have a row for each project read above, even one without records: the lookup below
  // asserts that it finds one, and shownProject would throw without it.
  const sums = await readProjectSums(db, farm.id)
  // Without policies, just SHOWN_TASKS and the farm's id limit the rows, and the column list
  // limits the fields. A column added here is seen by the customer.
  const tasks = await db.withoutPolicies(() =>
    read(
      `select id, title, description, status, priority, due_date, completed_at,
         coalesce(images, '{}') as images
       from ${SHOWN_TASKS} where farm_id = $1 order by created_at desc, id`,
    ),
  )

  return {
    farm,
    projects: projects.map((project) =>
      shownProject(
        project,
        sums.find(({ project_id }) => project_id === project.id)!,
      ),
    ),
    careTasks: await read(
      `select status from monthly_care_tasks
       where farm_id = $1 and ${COUNTED_CARE} and status <> 'cancelled'`,
    ),
    generalTasks: tasks,
    establishment_phases: await read(
      `select id, title, phase_type, status, completion_pct, completed_at, notes, images
       from farm_phases where farm_id = $1 order by place`,
    ),
    phases_summary: (await readPhasesSummaries(db, [farm]))(farm),
    requests: await db.rows(
      `select id, request_type, status, created_at from investor_requests
       where farm_id = $1 and user_id = $2 order by created_at desc, id`,
      [farm.id, caller.id],
    ),
  }
}
