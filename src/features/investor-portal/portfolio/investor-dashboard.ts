import type { Place } from '@/features/farm-records'
import { apiGet } from '@/lib/api'
import { DEFAULT_CURRENCY } from '@/lib/currencies'
import { useRecord } from '@/lib/records'
import { isCustomerRole } from '@/lib/roles'
import { useAuth } from '@/lib/session'

export type ProjectTypeShare = {
  type: string
  label: string
  color: string
  count: number
  area: number
}

/** A count is null where the farm hides what it counts. */
export type InvestorDashboardFarm = Place & {
  id: string
  name: string
  status: string
  flow_type: string
  area_total: number
  area_cultivated: number
  projectCount: number | null
  activeProjects: number | null
  carePending: number | null
  projects: {
    id: string
    name: string
    color: string
    typeLabel: string
    area: number
    status: string
  }[]
}

export type InvestorDashboard = {
  customer: object | null
  totalFarms: number
  establishFarms: number
  manageFarms: number
  /** Both areas are dunums, whatever their names say. */
  totalAreaHa: number
  cultivatedAreaHa: number
  /** Like the counts below, null if every farm hides what it counts. */
  totalProjects: number | null
  projectTypeDistribution: ProjectTypeShare[]
  farms: InvestorDashboardFarm[]
  pendingRequests: number
  /** This, the costs and the net are null where the projects hide them: see `visibleFarmMoney`. */
  totalRevenue: number | null
  totalCosts: number | null
  totalFoundingCapital: number
  netProfit: number | null
  totalProduction: number | null
  careCompleted: number | null
  careInProgress: number | null
  carePendingTotal: number | null
  primary_currency: string
}

export const INVESTOR_DASHBOARD_EMPTY: InvestorDashboard = {
  customer: null,
  totalFarms: 0,
  establishFarms: 0,
  manageFarms: 0,
  totalAreaHa: 0,
  cultivatedAreaHa: 0,
  totalProjects: 0,
  projectTypeDistribution: [],
  farms: [],
  pendingRequests: 0,
  totalRevenue: 0,
  totalCosts: 0,
  totalFoundingCapital: 0,
  netProfit: 0,
  totalProduction: 0,
  careCompleted: 0,
  careInProgress: 0,
  carePendingTotal: 0,
  primary_currency: DEFAULT_CURRENCY,
}

/** The portfolio of an investor or client; for other roles it stays empty, and nothing is read. */
export function useInvestorDashboard() {
  const { user, role } = useAuth()
  const enabled = !!user && isCustomerRole(role)
  const { data, loading, error, expired, refresh } = useRecord({
    key: ['investor-dashboard'],
    read: () => apiGet<InvestorDashboard | null>('/investor/dashboard'),
    offlineCopy: { key: `investor_dashboard_${user?.id}`, seconds: 1800 },
    fallback: 'خطأ في التحميل',
    enabled,
    everyVisit: true,
  })
  return {
    data: (enabled && data) || INVESTOR_DASHBOARD_EMPTY,
    isLoading: loading,
    error: error ?? expired,
    refresh: async () => (enabled ? refresh() : { error: null }),
  }
}
