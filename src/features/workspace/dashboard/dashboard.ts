import { type Asset, assetKind } from '@/features/assets'
import type { Farm, FarmProject } from '@/features/farm-records'
import { type AgriculturalService, withWaitingService } from '@/features/services'
import { type GeneralTask, withWaitingGeneralTask } from '@/features/tasks'
import { apiGet, isQueued } from '@/lib/api'
import { useRecord, type Waiting, WEEK, withWaitingWrite, type WriteResult } from '@/lib/records'
import { reportFailure } from '@/ui/dialogs'

export type EmployeeDashboardProject = Pick<
  FarmProject,
  'id' | 'name' | 'project_type' | 'status' | 'is_completed' | 'planting_date'
>

export type EmployeeDashboardFarm = Pick<
  Farm,
  'id' | 'name' | 'status' | 'flow_type' | 'city' | 'region' | 'currency' | 'owner_name'
> & { project_count: number; projects?: EmployeeDashboardProject[] }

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
  return {
    farms: answer?.farms ?? [],
    tasks: answer?.tasks ?? [],
    services: answer?.services ?? [],
    assets: answer?.assets ?? [],
    stats: answer?.stats ?? {},
    account_linked: answer?.account_linked !== false,
  }
}

/**
 * Waits for the write that changes a task or a service. Once booked the change shows, without a new
 * answer; a failure is told. Gives whether it went through.
 */
export type FollowChange = (
  write: Promise<WriteResult<unknown>>,
  change: { id: string; status?: string; notes?: string | null; images?: string[] | null },
  failure: string,
) => Promise<boolean>

/** All that is assigned to the person at the phone, in one answer. */
export function useEmployeeDashboard() {
  const { showBooked, ...dashboard } = useRecord({
    key: ['employee-dashboard'],
    read: readDashboard,
    offlineCopy: { key: 'employee_dashboard', seconds: WEEK },
    waiting: (held, write) => ({
      ...held,
      tasks: withWaitingGeneralTask(held.tasks, write),
      services: withWaitingService(held.services, write),
      // Whom a new asset is given to is the server's to say.
      assets: withWaitingWrite(assetKind, { mine: 'true' })(held.assets, write),
    }),
  })
  const followChange: FollowChange = async (write, change, failure) => {
    const { data, error } = await write
    const changed = <Work extends { id: string }>(works: Work[]) =>
      works.map((work) => (work.id === change.id ? { ...work, ...change } : work))
    if (error === null && !isQueued(data)) {
      await showBooked((held) => ({
        ...held,
        tasks: changed(held.tasks),
        services: changed(held.services),
      }))
    }
    return reportFailure(write, failure)
  }
  return { ...dashboard, followChange }
}
