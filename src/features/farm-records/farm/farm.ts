import type { Amount } from '@/lib/amount'
import type { Waiting } from '@/lib/records'
import type { FarmType } from '@/lib/sections/page-keys'

export type { FarmType }

/** Whatever isn't `establish` counts as a farm in operation. */
export const farmTypeOf = (flowType: string | null | undefined): FarmType =>
  flowType === 'establish' ? 'establish' : 'manage'

type FarmStatus = 'active' | 'under_management' | 'inactive' | 'suspended' | 'completed'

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
  /** One of `FarmStatus`, or another one in older records. */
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
  /** Missing if the projects could not be counted. */
  project_count?: number
}

export type ListedFarm = Waiting<Farm>

export type FarmInfrastructure = {
  fence_type: string | null
  fence_length: Amount
  gates_count: number | null
  irrigation_system: string | null
  water_tanks_count: number | null
  has_electricity: boolean | null
}

export type Place = { city?: string | null; region?: string | null }

export const placeOf = ({ city, region }: Place, between = ' - ') =>
  [city, region].filter(Boolean).join(between)

export const farmPlace = (farm: Place) => placeOf(farm) || '—'
