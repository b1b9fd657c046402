/*
 * Reads what the employee's home shows with one GET request and keeps it as one record, with an
 * offline copy. `readDashboard` fills in what the answer lacks, so the screen receives complete
 * lists. `applyWrite` then lays each write over the tasks, services and assets, using the helper
 * for that kind, while farms and stats stay as the server sent them.
 */
import { type Asset, assetKind } from '@/features/assets'
import type { Farm, FarmProject } from '@/features/farm-records'
import { type AgriculturalService, withWaitingService } from '@/features/services'
import { type GeneralTask, withWaitingGeneralTask } from '@/features/tasks'
import { apiGet } from '@/lib/api'
import { useRecord, type Waiting, WEEK, withWaitingWrite } from '@/lib/records'

export type EmployeeDashboardProject = Pick<
  FarmProject,
  'id' | 'name' | 'project_type' | 'status' | 'is_completed' | 'planting_date'
>

export type EmployeeDashboardFarm = Pick<
  Farm,
  'id' | 'name' | 'status' | 'flow_type' | 'city' | 'region' | 'currency' | 'owner_name'
> & { project_count: number; projects?: EmployeeDashboardProject[] }

/**
 * A count may be absent, which isn't the same as 0, so readers have to handle undefined.
 */
export type EmployeeDashboardStats = Partial<
  Record<
    'today_records' | 'week_records' | 'pending_tasks' | 'pending_services' | 'assigned_assets',
    number
  >
>

export type EmployeeDashboard = {
  farms: EmployeeDashboardFarm[]
  tasks: Waiting<GeneralTask>[]
  services: Waiting<AgriculturalService>[]
  assets: Waiting<Asset>[]
  stats: EmployeeDashboardStats
  /** False for a login that belongs to no employee's record. */
  account_linked: boolean
}

async function readDashboard(): Promise<EmployeeDashboard> {
  const answer = await apiGet<Partial<EmployeeDashboard> | null>('/employee/dashboard')
  // An answer of null gives four empty lists and empty stats. Only an explicit false marks the
  // login as unlinked: without the field, the account counts as linked.
  return {
    farms: answer?.farms ?? [],
    tasks: answer?.tasks ?? [],
    services: answer?.services ?? [],
    assets: answer?.assets ?? [],
    stats: answer?.stats ?? {},
    account_linked: answer?.account_linked !== false,
  }
}

/** All that is assigned to the signed-in employee, in one answer. */
export const useEmployeeDashboard = () =>
  useRecord({
    key: ['employee-dashboard'],
    read: readDashboard,
    offlineCopy: { key: 'employee_dashboard', seconds: WEEK },
    applyWrite: (dashboard, write) => ({
      ...dashboard,
      tasks: withWaitingGeneralTask(dashboard.tasks, write),
      services: withWaitingService(dashboard.services, write),
      // `mine` hides new assets: only the server can say whose they are.
      assets: withWaitingWrite(assetKind, { mine: 'true' })(dashboard.assets, write),
    }),
  })
