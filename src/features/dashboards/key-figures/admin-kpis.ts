import { countWithStatus, isLate, undeletedCare } from '@/features/work'
import { cappedPercent } from '@/lib/amount'
import { grouped } from '@/lib/grouped'
import { useRecord } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { type CompanyRows, readCompanyRows } from './company-rows'

export type EmployeePerformance = {
  id: string
  full_name: string
  role_title: string | null
  branch_name?: string
  total_tasks: number
  completed_tasks: number
  overdue_tasks: number
  completion_rate: number
}

type BranchPerformance = {
  id: string
  name: string
  city: string | null
  active_farms: number
  active_employees: number
  active_contracts: number
  overdue_tasks: number
}

type ServiceActivity = {
  service_type: string
  total: number
  completed: number
  in_progress: number
  /** All others, whatever their status. */
  pending: number
}

export type AdminKPIs = {
  employeePerformance: EmployeePerformance[]
  branchPerformance: BranchPerformance[]
  serviceActivity: ServiceActivity[]
  assetStatus: { status: string; count: number }[]
  topEmployee?: EmployeePerformance
  mostDelayedEmployee?: EmployeePerformance
}

function performanceOfEmployees(rows: CompanyRows) {
  const { employees, branches, general_tasks, care_tasks, farms } = rows
  const work = [...general_tasks, ...undeletedCare(care_tasks, farms)]
  const workOf = grouped(work, ({ assigned_to }) => assigned_to)
  const branchNames = new Map<unknown, string>(branches.map(({ id, name }) => [id, name]))

  return employees.map(({ id, user_id, full_name, role_title, branch_id }): EmployeePerformance => {
    const work = [id, user_id].flatMap((assignee) => (assignee && workOf.get(assignee)) || [])
    const completed_tasks = countWithStatus(work, 'completed')
    return {
      id,
      full_name,
      role_title,
      completed_tasks,
      branch_name: branchNames.get(branch_id),
      total_tasks: work.length,
      overdue_tasks: work.filter(isLate).length,
      completion_rate: cappedPercent(completed_tasks, work.length),
    }
  })
}

function countByBranch(rows: readonly { branch_id: string | null }[]) {
  const groups = grouped(rows, ({ branch_id }) => branch_id)
  return (branchId: string) => groups.get(branchId)?.length ?? 0
}

function performanceOfBranches(rows: CompanyRows) {
  const farmsOf = countByBranch(rows.farms)
  const employeesOf = countByBranch(rows.employees)
  const contractsOf = countByBranch(rows.contracts)
  const lateTasksOf = countByBranch(rows.general_tasks.filter(isLate))
  return rows.branches.map((branch) => ({
    ...branch,
    active_farms: farmsOf(branch.id),
    active_employees: employeesOf(branch.id),
    active_contracts: contractsOf(branch.id),
    overdue_tasks: lateTasksOf(branch.id),
  }))
}

function activityOfServices({ services, farms }: CompanyRows) {
  const liveFarms = new Set(farms.map(({ id }) => id))
  const live = services.filter(({ farm_id }) => !farm_id || liveFarms.has(farm_id))
  return [...grouped(live, ({ service_type }) => service_type || 'other')].map(([type, ofType]) => {
    const total = ofType.length
    const completed = countWithStatus(ofType, 'completed')
    const in_progress = countWithStatus(ofType, 'in_progress')
    const pending = total - completed - in_progress
    return { service_type: type, total, completed, in_progress, pending }
  })
}

export function adminKPIsOf(rows: CompanyRows): AdminKPIs {
  const employees = performanceOfEmployees(rows)
  const highestFirst = (figure: 'completion_rate' | 'overdue_tasks') =>
    [...employees].sort((one, other) => other[figure] - one[figure])
  const employeePerformance = highestFirst('completion_rate')
  return {
    employeePerformance,
    branchPerformance: performanceOfBranches(rows),
    serviceActivity: activityOfServices(rows),
    assetStatus: [...grouped(rows.assets, ({ status }) => status || 'unknown')].map(
      ([status, assets]) => ({ status, count: assets.length }),
    ),
    topEmployee: employeePerformance[0],
    mostDelayedEmployee: highestFirst('overdue_tasks').find(({ overdue_tasks }) => overdue_tasks),
  }
}

/** Reads eight tables in full: enable it only while somebody looks at the result. */
export function useAdminKPIs(enabled: boolean) {
  const { user } = useAuth()
  return useRecord({
    key: ['admin-kpis'],
    read: async () => adminKPIsOf(await readCompanyRows()),
    enabled,
    everyMinute: true,
    offlineCopy: { key: `admin_kpis_${user?.id}`, seconds: 1800 },
    fallback: 'خطأ في تحميل بيانات الأداء',
  })
}
