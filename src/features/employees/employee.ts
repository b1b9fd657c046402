import type { Amount } from '@/lib/amount'
import { apiGet } from '@/lib/api'
import { daysBetween, isCalendarDate, today } from '@/lib/dates'
import { readNames } from '@/lib/tables'
import type { RecordKind } from '@/lib/records'
import type { IconName } from '@/ui/icon'
import type { StatusTable } from '@/ui/status-badge'

/** What employees and daily workers both have. */
export type Person = {
  id: string
  full_name: string
  national_id: string | null
  phone: string | null
  branch_id: string | null
  branch?: { id: string; name: string; code: string } | null
  status: string
  notes: string | null
  created_by?: string
}

export type Employee = Person & {
  employee_code: string
  email: string | null
  direct_manager_id: string | null
  role_title: string
  department: string | null
  /** Missing for employees whom the operator added to a subscriber company. */
  join_date: string | null
  contract_type: string
  salary: Amount
  id_verified: boolean
  /** The linked login account. */
  user_id: string | null
  updated_at?: string
}

/** Adds each person's branch, even if it is archived. */
export async function withBranches<Row extends Person>(people: Row[]) {
  const ids = people.map(({ branch_id }) => branch_id)
  const branches = await readNames<NonNullable<Person['branch']>>('branches', 'id, name, code', ids)
  return people.map((person) => ({
    ...person,
    branch: branches.get(person.branch_id ?? '') ?? null,
  }))
}

/** Removes the old branch's name while a move to another branch waits on the phone. */
export const withoutFormerBranch = <Row extends Person>(changes: Partial<Row>) =>
  'branch_id' in changes ? { ...changes, branch: null } : changes

export const employeeKind: RecordKind<Employee> = {
  path: '/employees',
  table: { name: 'permanent_employees', withNames: withBranches, operatorOnly: true },
  searched: ['full_name', 'employee_code', 'role_title'],
  changesInRow: withoutFormerBranch,
  fallbacks: {
    read: 'فشل تحميل الموظفين',
    create: 'فشل إنشاء الموظف',
    update: 'فشل تحديث الموظف',
    archive: 'فشل أرشفة الموظف',
  },
}

export const EMPLOYEE_STATUSES = {
  active: { label: 'نشط', variant: 'success' },
  on_leave: { label: 'في إجازة', variant: 'warning' },
  inactive: { label: 'غير نشط' },
  terminated: { label: 'انتهت الخدمة', variant: 'danger' },
} satisfies StatusTable

export const CONTRACT_TYPE_LABELS = { permanent: 'دائم', temporary: 'مؤقت', contract: 'عقد' }

/** Null if the join date is missing, invalid or still to come. */
export function daysOfService(joinDate: string | null, day = today()) {
  const days = joinDate && isCalendarDate(joinDate) ? daysBetween(joinDate, day) : -1
  return days < 0 ? null : days
}

export function serviceLength(days: number) {
  const years = Math.floor(days / 365)
  // At most 11, because days 360 to 364 would read as 12 months.
  const months = Math.min(11, Math.floor((days % 365) / 30))
  if (years === 0) return `${months} شهر`
  return months === 0 ? `${years} سنة` : `${years} سنة و ${months} شهر`
}

type Count = 'tasks_completed' | 'tasks_in_progress' | 'farms_managed' | 'assigned_customers'

type EmployeeSummary = Partial<Record<Count | 'completion_rate', number>> & {
  farms_by_flow_type?: { establish?: number; manage?: number }
  activity_level?: string
}

/** Reads an employee's figures, with `useRecord` or `useCardRecord`. */
export const summaryOptions = (id: string) => ({
  key: ['employee-summary', id],
  read: () => apiGet<EmployeeSummary>(`/employees/${id}/summary`),
})

/** The figures of a summary; until it is read they are dashes, not 0. */
export function summaryFigures(summary: EmployeeSummary | undefined) {
  const figure = (label: string, icon: IconName, count: number | undefined, color: string) =>
    summary ? { label, icon, value: count ?? 0, color } : { label, icon, value: '—' }
  return {
    completed: figure('مكتملة', 'check-circle', summary?.tasks_completed, 'success'),
    farms: figure('المزارع', 'map', summary?.farms_managed, 'primary'),
    customers: figure('العملاء', 'users', summary?.assigned_customers, 'accent'),
    inProgress: figure('جارية', 'clock', summary?.tasks_in_progress, 'warning'),
    establish: figure('تأسيس', 'tool', summary?.farms_by_flow_type?.establish, 'info'),
    manage: figure('إدارة', 'settings', summary?.farms_by_flow_type?.manage, 'primary'),
  }
}
