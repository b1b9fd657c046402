import { type Amount, amountOf, sumOf } from '@/lib/amount'
import type { RecordKind } from '@/lib/records'
import type { BadgeVariant } from '@/ui/badge'

type TreeBlock = {
  block_name: string
  tree_species?: string | null
  tree_count: Amount
  area?: Amount
  planting_date?: string | null
  age_years?: Amount
  irrigation_type?: string | null
  root_stock?: string | null
}

export type FarmProject = {
  id: string
  farm_id: string
  project_type: string
  name: string
  area: Amount
  quantity: Amount
  unit: string | null
  status: string
  is_completed: boolean | null
  details: string | null
  notes: string | null
  founding_capital: Amount
  start_date: string | null
  end_date: string | null
  planting_date: string | null
  harvest_date: string | null
  /** A missing flag counts as shown. */
  show_costs_to_investor?: boolean | null
  show_revenue_to_investor?: boolean | null
  show_profit_to_investor?: boolean | null
  tree_blocks?: TreeBlock[] | null
  /** What belongs to the kind of project: costs, production entries, herd counts. */
  data?: Record<string, unknown> | null
  created_by: string | null
  created_at: string
  updated_at: string | null
}

export const projectKind = (farmId: string): RecordKind<FarmProject> => ({
  path: `/farms/${farmId}/projects`,
  fallbacks: { read: 'فشل تحميل المشاريع', save: 'فشل إضافة المشروع', archive: 'فشل الحذف' },
})

/** A status that is not here takes the muted badge. */
export const PROJECT_STATUS_BADGES: Record<string, BadgeVariant> = {
  establishing: 'accent',
  active: 'primary',
  producing: 'success',
  paused: 'warning',
  completed: 'muted',
  cancelled: 'muted',
}

export const hasEnded = (project: Pick<FarmProject, 'is_completed' | 'status'>) =>
  project.is_completed === true || project.status === 'completed'

/** Which of a project's money somebody sees: investors and clients may be kept from either side. */
export const shownFigures = (project: Partial<FarmProject>, isOutsider: boolean) => ({
  showsCosts: !isOutsider || project.show_costs_to_investor !== false,
  showsRevenue: !isOutsider || project.show_revenue_to_investor !== false,
  showsProfit: !isOutsider || project.show_profit_to_investor !== false,
})

type ProjectData = Record<string, unknown> | null | undefined
type Entry = { amount?: unknown; quantity?: unknown; price?: unknown }

/** What a project has cost: its itemised costs, or the one sum that stands in for them. */
export const sumProjectCosts = (data: ProjectData) =>
  data?.cost_method !== 'direct' && Array.isArray(data?.costs)
    ? sumOf<Entry>(data.costs, (entry) => entry.amount)
    : amountOf(data?.direct_cost)

/** What a project has brought in: its priced production, or its booked revenues. */
export function sumProjectRevenue(data: ProjectData) {
  if (Array.isArray(data?.production_entries)) {
    return sumOf<Entry>(
      data.production_entries,
      (entry) => amountOf(entry.quantity) * amountOf(entry.price),
    )
  }
  return Array.isArray(data?.revenues) ? sumOf<Entry>(data.revenues, (entry) => entry.amount) : 0
}

type RecordedMoney = {
  records_count?: number | null
  total_revenue?: Amount
  total_costs?: Amount
}

/** A project's money by its daily records, and by its own data while it has none. */
export const projectSums = (data: ProjectData, recorded?: RecordedMoney | null) =>
  recorded?.records_count
    ? { costs: recorded.total_costs, revenue: recorded.total_revenue }
    : { costs: sumProjectCosts(data), revenue: sumProjectRevenue(data) }
