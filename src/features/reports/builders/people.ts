/*
 * Builds the reports on employees, customers and branches. Each reads its main rows and whatever
 * has to be related to them, such as tasks, branch names or people, and joins the two in memory
 * through a map keyed by id. The request's dates aren't applied, so the main rows are all the
 * unarchived ones.
 */
import type { Customer } from '@/features/customers'
import { type Assignee, countWithStatus, isDone } from '@/features/work'
import { CUSTOMER_KIND_LABELS } from '@/lib/choices'
import { readNames } from '@/lib/tables'
import { grouped } from '@/lib/grouped'
import { leftToRight } from '@/lib/text/left-to-right'
import { type ReportRequest, card, type ReportResult, tableOf } from '../report'
import { percentText } from './figures'
import { readAll, unarchived } from './reads'
import { statusWord, wordOf } from './words'

type Employee = Assignee & { department: string | null }
type Task = { assigned_to: string | null; status: string | null }

/**
 * Serves both the card over all tasks and the count for one employee, so the two agree on what is
 * done.
 */
const countDone = (tasks: Task[]) => tasks.filter(isDone).length

export async function buildEmployeesReport(request: ReportRequest): Promise<ReportResult> {
  const [employees, tasks] = await Promise.all([
    readAll(request, 'employees', () =>
      unarchived<Employee>(
        'permanent_employees',
        'id, full_name, role_title, department, user_id',
      ).order('full_name'),
    ),
    readAll(request, 'general_tasks(emp-tab)', () =>
      unarchived<Task>('general_tasks', 'assigned_to, status'),
    ),
  ])
  // Tasks assigned to no one, or to someone outside the list, reach no employee's row but still
  // count in the cards. The cards can therefore exceed the sum of the rows.
  const tasksOf = grouped(tasks, ({ assigned_to }) => assigned_to)
  const rows = employees.map((employee) => {
    // `assigned_to` may hold either the employee's account id or the employee's own id, so both
    // groups are joined: 3 tasks under one and 2 under the other make 5. The `id &&` test matters
    // because `assigned_to` can be null as well: a null `user_id` must not be looked up and
    // matched with unassigned tasks.
    const own = [employee.user_id, employee.id].flatMap((id) => (id && tasksOf.get(id)) || [])
    // `all` is 0 for an employee without tasks, and the percentage column tests for that before it
    // divides. With 3 of 4 done it shows 75%.
    return { ...employee, done: countDone(own), all: own.length }
  })
  return {
    exportTitle: 'تقرير الموظفين',
    summary: [
      card('إجمالي الموظفين', employees.length),
      card('مهام مكتملة', countDone(tasks), 'success'),
      card('مهام معلقة', tasks.length - countDone(tasks), 'warning'),
    ],
    ...tableOf(rows, {
      الموظف: ({ full_name }) => full_name,
      المنصب: ({ role_title }) => role_title,
      القسم: ({ department }) => department,
      'مكتملة / إجمالي': ({ done, all }) => leftToRight(`${done} / ${all}`),
      'نسبة الإنجاز': ({ done, all }) => all > 0 && percentText(done, all),
    }),
  }
}

/**
 * The customers report selects only `id` and `name`, so the other fields are filled in the
 * branches report alone.
 */
type Branch = { id: string; name: string } & Record<'city' | 'country' | 'status', string | null>

export async function buildCustomersReport(request: ReportRequest): Promise<ReportResult> {
  const customers = await readAll(request, 'customers', () =>
    unarchived<Customer>('customers', 'id, full_name, type, status, phone, email, branch_id').order(
      'full_name',
    ),
  )
  const branchIds = customers.map(({ branch_id }) => branch_id)
  // Waits for the customers, whose branch ids it needs; some of those may be null or repeated.
  const branches = await readNames<Branch>('branches', 'id, name', branchIds, request.signal)
  // Customers of any type besides the two asked for below count only in the total.
  const countOfType = (wanted: string) => customers.filter(({ type }) => type === wanted).length
  return {
    exportTitle: 'تقرير العملاء',
    summary: [
      card('إجمالي العملاء', customers.length),
      card('نشطون', countWithStatus(customers, 'active'), 'success'),
      card('عملاء', countOfType('customer'), 'info'),
      card('مستثمرون', countOfType('investor'), 'primary'),
    ],
    ...tableOf(customers, {
      الاسم: ({ full_name }) => full_name,
      النوع: ({ type }) => wordOf(CUSTOMER_KIND_LABELS, type),
      الفرع: ({ branch_id }) => branch_id && branches.get(branch_id)?.name,
      الحالة: ({ status }) => statusWord(status),
      // The email shows only when there is no phone. The number is passed through `leftToRight`
      // because a plus sign or spaced digits can change places inside right-to-left text.
      التواصل: ({ phone, email }) => (phone ? leftToRight(phone) : email),
    }),
  }
}

/**
 * Fetches just the branch id of each person, as the report needs only head counts. The suffix in
 * the name tells these reads apart in the log from those of the other reports on the same table.
 */
async function readByBranch(request: ReportRequest, table: string) {
  const people = await readAll(request, `${table}(branch-tab)`, () =>
    unarchived<{ branch_id: string | null }>(table, 'branch_id'),
  )
  return grouped(people, ({ branch_id }) => branch_id)
}

export async function buildBranchesReport(request: ReportRequest): Promise<ReportResult> {
  const [branches, employees, customers] = await Promise.all([
    readAll(request, 'branches', () =>
      unarchived<Branch>('branches', 'id, name, city, country, status').order('name'),
    ),
    readByBranch(request, 'permanent_employees'),
    readByBranch(request, 'customers'),
  ])
  // Inactive is whatever remains, including a null or unfamiliar status: of 10 branches with 7
  // active, 3 count as inactive. The status column follows the same rule, so the cards and the
  // rows agree.
  const active = countWithStatus(branches, 'active')
  return {
    exportTitle: 'تقرير الفروع',
    summary: [
      card('إجمالي الفروع', branches.length),
      card('فروع نشطة', active, 'success'),
      card('فروع غير نشطة', branches.length - active, 'warning'),
    ],
    ...tableOf(branches, {
      'اسم الفرع': ({ name }) => name,
      // Removing empty parts first avoids a stray comma when the city or the country is missing.
      المدينة: ({ city, country }) => [city, country].filter(Boolean).join('، '),
      الحالة: ({ status }) => statusWord(status === 'active' ? status : 'inactive'),
      // A branch with nobody in it has no group in the map, hence the 0.
      الموظفون: ({ id }) => employees.get(id)?.length ?? 0,
      العملاء: ({ id }) => customers.get(id)?.length ?? 0,
    }),
  }
}
