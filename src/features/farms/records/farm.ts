import type { FarmType } from '../vocabulary/farm-type'

/** Decimal fields travel as typed text and may come back as numbers. */
export type Amount = number | string | null

export type FarmStatus = 'active' | 'under_management' | 'inactive' | 'suspended' | 'completed'

/** What creating a farm sends; the server adds the rest. */
export type NewFarm = {
  farm_code: string
  name: string
  owner_name: string | null
  investor_id: string | null
  branch_id: string | null
  country: string
  city: string | null
  region: string | null
  address: string | null
  land_price: Amount
  /** Areas are in dunums. */
  area_total: Amount
  area_cultivated: Amount
  soil_type: string | null
  water_source: string | null
  has_electricity: boolean
  has_roads: boolean
  currency: string
  /** One of `FarmStatus`, or whatever an older record holds. */
  status: FarmStatus | (string & {})
  flow_type: FarmType
  establishment_date: string | null
  management_start_date: string | null
  management_end_date: string | null
  management_type: string | null
  assigned_engineer_id: string | null
  notes: string | null
  created_by: string
}

export type Farm = NewFarm & {
  id: string
  /** Which sections and figures the farm's investor may see; only `false` hides. */
  investor_visibility: Record<string, boolean> | null
  created_at: string
  archived_at: string | null
  engineer?: { full_name: string } | null
  branch?: { id?: string; name: string; code?: string | null } | null
  investor?: { id?: string; full_name: string } | null
  investor_name?: string | null
  investor_phone?: string | null
  investor_email?: string | null
}

export type PhaseProgress = { title: string; completion_pct: number; status: string }

/** A farm as the lists show it. */
export type ListedFarm = Farm & {
  project_count?: number
  /** Set while a change made on this phone has not reached the server yet. */
  waiting?: 'creation' | 'change'
}

export type FarmInfrastructure = {
  farm_id: string
  fence_type: string | null
  fence_length: Amount
  gates_count: number | null
  irrigation_system: string | null
  water_tanks_count: number | null
  water_tanks_capacity: Amount
  pumps_count: number | null
  has_electricity: boolean | null
  electricity_source: string | null
  roads_length: Amount
  roads_type: string | null
  drainage_system: string | null
  warehouses_count: number | null
  warehouses_area: Amount
  windbreaks: string | null
  notes: string | null
  created_by: string | null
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
  /** What belongs to the kind of project: costs, production entries, herd counts. */
  data?: Record<string, unknown> | null
  created_by: string | null
  created_at: string
  updated_at: string | null
}
