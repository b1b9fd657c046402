import type { Amount } from '@/lib/amount'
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
  /** Null or missing, this and the next two count as true. */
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

/** Which money of a project somebody sees. Any of it can be hidden from customers. */
export const shownFigures = (project: Partial<FarmProject>, isCustomer: boolean) => ({
  showsCosts: !isCustomer || project.show_costs_to_investor !== false,
  showsRevenue: !isCustomer || project.show_revenue_to_investor !== false,
  showsProfit: !isCustomer || project.show_profit_to_investor !== false,
})
