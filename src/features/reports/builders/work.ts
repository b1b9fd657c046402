/*
 * Builds the report on care programs and their tasks and the report on general tasks, both as
 * summary cards plus table rows. The request's dates narrow the reads, its signal cancels them,
 * and the counts are then made in memory. In the care report the table and the first card come
 * from the programs, while the other cards come from the care tasks. The general tasks are read
 * before their assignees' names, because the ids to look up come from them.
 */
import type { GeneralTask } from '@/features/tasks'
import {
  type Assignee,
  countWithStatus,
  isDone,
  isLate,
  undeletedCare,
  readCareRows,
} from '@/features/work'
import { monthOf } from '@/lib/dates'
import { readNames } from '@/lib/tables'
import { formatDate } from '@/ui/format'
import { type ReportRequest, card, type ReportResult, tableOf } from '../report'
import { percentText } from './figures'
import { between, NEWEST_FIRST, ofLiveFarms, readAll, select, unarchived } from './reads'
import { REPORT_TASK_PRIORITY_LABELS, REPORT_TASK_STATUS_LABELS, statusWord, wordOf } from './words'

type Program = { id: string; year_month: string; title: string; status: string | null }

export async function buildCareReport(request: ReportRequest): Promise<ReportResult> {
  // The reads run together, and one failure fails the report. Programs go by whole months: a range
  // from 2002-05-02 still takes in the program of 2002-05. The farms' ids are read apart, so that
  // the care tasks need no join to their farms.
  const [programs, farms, stored] = await Promise.all([
    readAll(request, 'care_programs', () =>
      ofLiveFarms<Program>('care_programs', 'id, year_month, title, status')
        .gte('year_month', monthOf(request.dateFrom) || '2000-01')
        .lte('year_month', monthOf(request.dateTo) || '2099-12')
        .order('year_month', NEWEST_FIRST),
    ),
    readAll(request, 'farms(care-tab)', () => unarchived<{ id: string }>('farms', 'id')),
    readCareRows({ label: 'reports:monthly_care_tasks', signal: request.signal }, (care) =>
      between(care, 'scheduled_date', request),
    ),
  ])
  const tasks = undeletedCare(stored, farms)
  // One task done of two shows as 50% on the last card.
  const done = tasks.filter(isDone).length
  // `isLate` takes a task that is `done` for open.
  const late = tasks.filter((task) => isLate(task) && !isDone(task)).length
  return {
    exportTitle: 'تقرير برامج الرعاية',
    summary: [
      card('إجمالي البرامج', programs.length),
      card('إجمالي مهام الرعاية', tasks.length),
      card('مهام مكتملة', done, 'success'),
      card('مهام متأخرة', late, 'danger'),
      card('نسبة الإنجاز', percentText(done, tasks.length), 'primary'),
    ],
    ...tableOf(programs, {
      // This `farms` is the farm of the row, and hides the list of ids above.
      المزرعة: ({ farms }) => farms.name,
      الشهر: ({ year_month }) => year_month,
      'عنوان البرنامج': ({ title }) => title,
      // Programs of an archived month stay in the report, so that status needs a word too.
      الحالة: ({ status }) => statusWord(status, { archived: 'مؤرشف' }),
    }),
  }
}

/** The assignees' names by id, be it a login account's or an employee's; without those that can't be read. */
async function readAssigneeNames(request: ReportRequest, tasks: GeneralTask[]) {
  // A task without an assignee adds nothing to the list.
  const ids = tasks.flatMap(({ assigned_to }) => assigned_to ?? [])
  if (ids.length === 0) return new Map<string | null, string>()
  // An assignee may match an employee by `id` or `user_id`, so employees aren't narrowed to `ids`
  // here. If their read fails, the names from the profiles still show.
  const [profiles, employees] = await Promise.all([
    readNames<{ id: string; full_name: string | null }>(
      'profiles',
      'id, full_name',
      ids,
      request.signal,
    ),
    readAll(request, 'permanent_employees(tasks-tab)', () =>
      select<Assignee>('permanent_employees', 'id, full_name, user_id'),
    ).catch(() => []),
  ])
  // If an id has two names, the one that is set last shows.
  const names = new Map<string | null, string>()
  for (const { id, full_name } of employees) names.set(id, full_name)
  // Employees without a login share the key null, which is never looked up, as the table asks only
  // for a truthy id.
  for (const { user_id, full_name } of employees) names.set(user_id, full_name)
  // A profile without a name is passed over, or it would wipe out the employee's.
  for (const [id, { full_name }] of profiles) if (full_name) names.set(id, full_name)
  return names
}

export async function buildGeneralTasksReport(request: ReportRequest): Promise<ReportResult> {
  const tasks = await readAll(request, 'general_tasks', () =>
    between(
      unarchived<GeneralTask>(
        'general_tasks',
        'id, title, status, priority, due_date, assigned_to',
      ),
      'due_date',
      request,
    ).order('due_date'),
  )
  const names = await readAssigneeNames(request, tasks)
  // Of three tasks, one completed, one due today and one due yesterday, one is late and the
  // progress is 33%.
  return {
    exportTitle: 'تقرير المهام العامة',
    summary: [
      card('إجمالي المهام', tasks.length),
      card('مكتملة', countWithStatus(tasks, 'completed'), 'success'),
      card('قيد التنفيذ', countWithStatus(tasks, 'in_progress'), 'info'),
      card('متأخرة', tasks.filter(isLate).length, 'danger'),
      card(
        'نسبة الإنجاز',
        percentText(countWithStatus(tasks, 'completed'), tasks.length),
        'primary',
      ),
    ],
    ...tableOf(tasks, {
      المهمة: ({ title }) => title,
      الحالة: ({ status }) => wordOf(REPORT_TASK_STATUS_LABELS, status),
      الأولوية: ({ priority }) => wordOf(REPORT_TASK_PRIORITY_LABELS, priority),
      'المُسند إليه': ({ assigned_to }) => assigned_to && names.get(assigned_to),
      'تاريخ الاستحقاق': ({ due_date }) => formatDate(due_date),
    }),
  }
}
