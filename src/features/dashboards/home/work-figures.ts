/*
 * Turns counts of farms, staff, services and tasks into home figures for admins, branch managers
 * and field staff. adminFigures maps a summary that has already been read, while the two fetch
 * functions count in the tables first. The task donuts must not count a task twice, and how that
 * is kept depends on whether late tasks are already apart in the source.
 */
import { assigneeIdsOf } from '@/features/work'
import { HUES } from '@/ui/colors'
import type { SummaryKPIs } from '../summary-kpis'
import { countEach, countQuery, taskCounts, type TaskCounts } from './counts'
import { alerting, barsOf, donut, metric, type RoleDashboardKPIs } from './figures'

const { amber, blue, green, red, sky, violet } = HUES

/**
 * Late tasks are not subtracted here as they are in taskDonut, because the summary counts them
 * apart from the open ones.
 */
export function adminFigures(kpis: SummaryKPIs): RoleDashboardKPIs {
  const { farms_establish_count: establishing, farms_manage_count: managed } = kpis
  const { open_tasks, completed_tasks, overdue_tasks } = kpis
  // Services under way count as started along with the finished ones: 4 completed and 3 in
  // progress out of 10 give a bar of 7 / 10.
  const startedServices = kpis.services_completed_count + kpis.services_in_progress_count
  // The bars need two totals, hence two calls of barsOf. With 6 farms being established and 2
  // managed, the first two bars read 6 / 8 and 2 / 8, while services are measured against their
  // own count.
  return {
    kpi1: metric('مشاريع التأسيس', 'sunrise', blue, establishing, 'farms'),
    kpi2: metric('مزارع الإدارة', 'settings', green, managed, 'farms'),
    kpi3: metric('الخدمات العامة', 'tool', violet, kpis.services_count, 'services'),
    kpi4: metric('العملاء', 'user-check', amber, kpis.customers_count, 'customers'),
    kpi5: metric('الموظفين', 'users', sky, kpis.employees_count, 'employees'),
    donut: donut('توزيع المهام', 'إجمالي المهام', [
      ['معلقة', amber, open_tasks],
      ['منجزة', green, completed_tasks],
      ['متأخرة', red, overdue_tasks],
    ]),
    progressBars: {
      title: 'أشرطة الأداء',
      items: [
        ...barsOf(establishing + managed, [
          ['تأسيس المشاريع', blue, establishing],
          ['إدارة المزارع', green, managed],
        ]),
        ...barsOf(kpis.services_count, [['الخدمات', violet, startedServices]]),
      ],
    },
  }
}

/**
 * Pending and in-progress counts include late tasks, which have their own slice, so they are taken
 * out here. With 8 pending (3 late), 4 in progress (1 late), 6 completed and 4 late, the slices
 * are 5, 3, 6 and 4, and the centre shows 18.
 */
const taskDonut = (title: string, centerSub: string, tasks: TaskCounts) =>
  donut(title, centerSub, [
    ['معلقة', amber, tasks.pending - tasks.latePending],
    ['قيد التنفيذ', sky, tasks.inProgress - tasks.lateInProgress],
    ['منجزة', green, tasks.completed],
    ['متأخرة', red, tasks.late],
  ])

/**
 * Each count starts from a new query for the branch. That is why taskCounts is given a function
 * and not one query to share.
 */
function countOfBranch(branchId: string) {
  const ofBranch = (table: string) => countQuery(table).eq('branch_id', branchId)
  return countEach({
    farms: ofBranch('farms'),
    employees: ofBranch('permanent_employees'),
    runningServices: ofBranch('agricultural_services').eq('status', 'in_progress'),
    completedServices: ofBranch('agricultural_services').eq('status', 'completed'),
    ...taskCounts(() => ofBranch('general_tasks')),
  })
}

/**
 * Has the same fields as the result of countOfBranch, so the code that builds the figures needs no
 * special case. A count added there must be added here too.
 */
const NO_BRANCH = {
  farms: 0,
  employees: 0,
  runningServices: 0,
  completedServices: 0,
  late: 0,
  pending: 0,
  latePending: 0,
  inProgress: 0,
  lateInProgress: 0,
  completed: 0,
}

/**
 * A manager without a branch gets zeros, and the tables are not asked. Counting without a branch
 * filter would show other branches' figures.
 */
export async function fetchBranchManagerKPIs(branchId?: string | null): Promise<RoleDashboardKPIs> {
  const counts = branchId ? await countOfBranch(branchId) : NO_BRANCH
  const { farms, employees, runningServices, completedServices, late } = counts
  return {
    kpi1: metric('مزارع الفرع', 'map', green, farms, 'farms'),
    kpi2: metric('موظفو الفرع', 'users', sky, employees, 'employees'),
    kpi3: metric('خدمات جارية', 'tool', violet, runningServices, 'services'),
    kpi4: alerting(metric('مهام متأخرة', 'alert-circle', red, late, 'tasks?filter=overdue')),
    donut: taskDonut('توزيع المهام', 'إجمالي المهام', counts),
    progressBars: {
      title: 'الخدمات الزراعية',
      items: barsOf(runningServices + completedServices, [
        ['خدمات جارية', sky, runningServices],
        ['خدمات مكتملة', green, completedServices],
      ]),
    },
  }
}

export async function fetchFieldSupervisorKPIs(userId: string): Promise<RoleDashboardKPIs> {
  // Tasks without an assignee are everybody's, as in the person's own list.
  const ownOrUnassigned = `assigned_to.is.null,assigned_to.in.(${await assigneeIdsOf(userId)})`
  // The assignee ids must be known before this, because they are written into the filter. Then
  // both counts run at once. A failure of the task counts still rejects the whole call.
  const [counts, { farms }] = await Promise.all([
    countEach(taskCounts(() => countQuery('general_tasks').or(ownOrUnassigned))),
    // If the farms can't be counted, the tasks still show.
    countEach({ farms: countQuery('farms') }).catch(() => ({ farms: null })),
  ])
  // `pending` and `inProgress` still include late tasks here. A late pending task therefore counts
  // in both kpi1 and kpi2, and only the donut separates them.
  const { pending, late, inProgress, completed } = counts
  // A null farm count leaves kpi4 out, while a real 0 is still shown.
  return {
    kpi1: metric('مهامي المفتوحة', 'list', sky, pending, 'my-tasks?filter=pending'),
    kpi2: alerting(metric('مهام متأخرة', 'alert-circle', red, late, 'my-tasks?filter=overdue')),
    kpi3: metric('قيد التنفيذ', 'clock', amber, inProgress, 'my-tasks?filter=in_progress'),
    ...(farms !== null && { kpi4: metric('المزارع', 'map', green, farms, 'farms') }),
    kpi5: metric('مهام منجزة', 'check-circle', green, completed, 'my-tasks?filter=completed'),
    donut: taskDonut('مهامي الميدانية', 'إجمالي مهامي', counts),
  }
}
