import type { Place } from '@/features/farm-records'
import { apiGet } from '@/lib/api'
import { useRecord } from '@/lib/records'

/** A count is null where the farm hides what it counts. */
export type InvestorFarmSummary = Place & {
  id: string
  name: string
  status: string
  flow_type: string
  area_total: number | null
  projectCount: number | null
  currency?: string | null
  current_year_pct?: number | null
  current_year_total?: number | null
  tasksActive: number | null
  tasksPending: number | null
  tasksDone: number | null
  tasksUpcoming: number | null
  carePendingCount?: number | null
  careInProgressCount?: number | null
  careDoneCount?: number | null
  age_months: number | null
  phases_total: number | null
  phases_completed: number | null
  phases_avg_pct: number | null
  management_start_date: string | null
}

/** Every amount is in dollars. */
export type InvestorPortfolioSummary = {
  fx_is_live: boolean
  /** When the rates were read, or "fallback". */
  fx_last_update?: string | null
  has_multiple_currencies: boolean
  currencies?: string[]
  /** These three are null where the projects hide them: see `visibleFarmMoney`. */
  total_revenue: number | null
  total_costs: number | null
  net_profit: number | null
  farm_count: number
  /** Null where every farm hides its projects. */
  project_count: number | null
}

type FarmsAnswer = { farms?: InvestorFarmSummary[]; customer?: { full_name?: string } | null }

export const useInvestorFarms = () =>
  useRecord({
    key: ['investor-farms'],
    everyVisit: true,
    fallback: 'فشل تحميل بيانات المزارع',
    read: async () => {
      const answer = await apiGet<FarmsAnswer | null>('/investor/farms')
      return { farms: answer?.farms ?? [], customerName: answer?.customer?.full_name }
    },
  })

export const usePortfolioSummary = () =>
  useRecord({
    key: ['investor-summary'],
    everyVisit: true,
    read: () => apiGet<InvestorPortfolioSummary | null>('/investor/summary'),
  })
