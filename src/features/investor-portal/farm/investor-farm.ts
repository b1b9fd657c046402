import type { FarmPhase } from '@/features/establishment'
import {
  type Farm,
  type FarmProject,
  foundingCapitalOf,
  projectSums,
  type ProjectSummary,
  shownFigures,
} from '@/features/farm-records'
import type { Amount } from '@/lib/amount'
import { apiGet } from '@/lib/api'
import { useRecord } from '@/lib/records'
import { photosOf } from '@/ui/photos/photo-strip'
import type { StatusTable } from '@/ui/status-badge'
import { isVisible, type ProjectMoney } from '../shown-sums'

export type InvestorFarm = Pick<
  Farm,
  | 'name'
  | 'flow_type'
  | 'currency'
  | 'status'
  | 'city'
  | 'region'
  | 'owner_name'
  | 'area_total'
  | 'area_cultivated'
  | 'soil_type'
  | 'water_source'
  | 'establishment_date'
  | 'management_start_date'
  | 'management_end_date'
  | 'notes'
  | 'investor_visibility'
> & { age_months?: number | null }

export type InvestorProject = Pick<
  FarmProject,
  'id' | 'name' | 'project_type' | 'status' | 'area' | 'quantity'
> &
  ProjectMoney & {
    age_months?: number | null
    in_production?: boolean | null
    production_threshold_years?: number | null
    headcount?: number | null
    production_summary?: {
      records_count: number
      total_production?: Amount
      unit?: string | null
      by_unit?: ProjectSummary['by_unit']
      /** Sent if the profit is shown, even if revenue and costs are hidden. */
      net_profit?: Amount
    } | null
  }

export type InvestorTask = {
  id: string
  title: string
  description?: string | null
  status: string
  priority?: string | null
  due_date?: string | null
  completed_at?: string | null
  images?: string[] | null
}

export type InvestorFarmDetail = {
  farm: InvestorFarm | null
  projects: InvestorProject[]
  careTasks: { status: string }[]
  generalTasks: InvestorTask[]
  establishment_phases: FarmPhase[]
  phases_summary: { total: number; completed: number; avg_pct: number } | null
}

/** Adds each project's entries in `data` to its totals, if the investor may see these. */
export const withProjectSums = (projects: InvestorProject[]): InvestorProject[] =>
  projects.map((project) => {
    const summary = project.production_summary
    const { showsCosts, showsRevenue } = shownFigures(project, true)
    const { costs, revenue } = projectSums(project.data, summary)
    return {
      ...project,
      production_summary: {
        ...summary,
        records_count: summary?.records_count ?? 0,
        total_costs: showsCosts ? costs : undefined,
        total_revenue: showsRevenue ? revenue : undefined,
      },
    }
  })

export const useInvestorFarm = (farmId: string) =>
  useRecord({
    key: ['investor-farm', farmId],
    enabled: farmId !== '',
    fallback: 'حدث خطأ في تحميل البيانات',
    read: async (): Promise<InvestorFarmDetail> => {
      const path = `/investor/farms/${encodeURIComponent(farmId)}`
      const answer = await apiGet<Partial<InvestorFarmDetail> | null>(path)
      return {
        farm: answer?.farm ?? null,
        projects: withProjectSums(answer?.projects ?? []),
        careTasks: answer?.careTasks ?? [],
        generalTasks: answer?.generalTasks ?? [],
        establishment_phases: answer?.establishment_phases ?? [],
        phases_summary: answer?.phases_summary ?? null,
      }
    },
  })

/** Whether the farm shows this section to its investor. */
export const tabVisible = ({ farm }: InvestorFarmDetail, key: string) =>
  isVisible(farm?.investor_visibility, key)

/** The photos of the farm's tasks; none if the tasks are hidden. */
export const workPhotos = (detail: InvestorFarmDetail) =>
  tabVisible(detail, 'tasks')
    ? detail.generalTasks.flatMap(({ title, images }) =>
        photosOf(images).map((url) => ({ url, name: title, caption: title })),
      )
    : []

/** For components shared with staff: the fields that investors are not sent are empty. */
export const asFarmProject = (project: InvestorProject, farmId: string): FarmProject => ({
  ...project,
  farm_id: farmId,
  founding_capital: foundingCapitalOf(project) ?? null,
  unit: null,
  details: null,
  notes: null,
  is_completed: null,
  start_date: null,
  end_date: null,
  planting_date: null,
  harvest_date: null,
  created_by: null,
  created_at: '',
  updated_at: null,
})

/** The statuses of projects and of tasks. */
export const STATUS_BADGES: StatusTable = {
  new: { label: 'جديد', variant: 'info' },
  under_review: { label: 'قيد المراجعة', variant: 'warning' },
  in_progress: { label: 'جارٍ', variant: 'info' },
  completed: { label: 'منتهي' },
  done: { label: 'منجز', variant: 'success' },
  closed: { label: 'مغلق' },
  pending: { label: 'معلق', variant: 'warning' },
  in_review: { label: 'قيد المراجعة', variant: 'info' },
  resolved: { label: 'تمت المعالجة', variant: 'success' },
  cancelled: { label: 'ملغى', variant: 'danger' },
  active: { label: 'نشط', variant: 'success' },
  producing: { label: 'منتج', variant: 'success' },
  harvested: { label: 'محصود', variant: 'info' },
  paused: { label: 'متوقف', variant: 'warning' },
  establishing: { label: 'قيد التأسيس', variant: 'warning' },
  under_management: { label: 'تحت الإدارة', variant: 'info' },
  scheduled: { label: 'مجدول', variant: 'info' },
  approved: { label: 'موافق عليه', variant: 'success' },
  rejected: { label: 'مرفوض', variant: 'danger' },
  archived: { label: 'مؤرشف' },
}
