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
  /** Missing for those whom the operator set up for a subscriber company. */
  join_date: string | null
  contract_type: string
  salary: Amount
  id_verified: boolean
  /** The linked login account. */
  user_id: string | null
  updated_at?: string
}

/** These people, each with their branch, archived or not. */
export async function withBranches<Row extends Person>(people: Row[]) {
  const ids = people.map(({ branch_id }) => branch_id)
  const branches = await readNames<NonNullable<Person['branch']>>('branches', 'id, name, code', ids)
  return people.map((person) => ({
    ...person,
    branch: branches.get(person.branch_id ?? '') ?? null,
  }))
}

/** While a move to another branch waits, the former branch's name no longer holds. */
export const withoutFormerBranch = <Row extends Person>(changes: Partial<Row>) =>
  'branch_id' in changes ? { ...changes, branch: null } : changes

export const employeeKind: RecordKind<Employee> = {
  path: '/employees',
  table: { name: 'permanent_employees', completed: withBranches, operatorOnly: true },
  searched: ['full_name', 'employee_code', 'role_title'],
  changed: withoutFormerBranch,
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

/** Null for somebody who has not begun yet, or of whom it is not known when they did. */
export function daysOfService(joinDate: string | null, day = today()) {
  const days = joinDate && isCalendarDate(joinDate) ? daysBetween(joinDate, day) : -1
  return days < 0 ? null : days
}

export function serviceLength(days: number) {
  const years = Math.floor(days / 365)
  // The five days that twelve months of thirty leave over make no twelfth.
  const months = Math.min(11, Math.floor((days % 365) / 30))
  if (years === 0) return `${months} شهر`
  return months === 0 ? `${years} سنة` : `${years} سنة و ${months} شهر`
}

type Count = 'tasks_completed' | 'tasks_in_progress' | 'farms_managed' | 'assigned_customers'

type EmployeeSummary = Partial<Record<Count | 'completion_rate', number>> & {
  farms_by_flow_type?: { establish?: number; manage?: number }
  activity_level?: string
}

/** How an employee's figures are read by themselves. */
export const summaryRead = (id: string) => ({
  key: ['employee-summary', id],
  read: () => apiGet<EmployeeSummary>(`/employees/${id}/summary`),
})

/** The counters of a summary; until it has been read they are unknown, not 0. */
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
