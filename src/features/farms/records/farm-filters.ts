import { farmTypeOf } from '../vocabulary/farm-type'
import type { ListedFarm } from './farm'

export type FarmFilters = {
  search?: string
  branchId?: string
  investorId?: string
  status?: string
  flowType?: string
}

/** A blank search and the choice "all" ask for nothing. */
export function activeFilters({ search, status, flowType, branchId, investorId }: FarmFilters) {
  const chosen = (value: string | undefined) => (value && value !== 'all' ? value : undefined)
  return {
    search: search?.trim() || undefined,
    branchId: branchId || undefined,
    investorId: investorId || undefined,
    status: chosen(status),
    flowType: chosen(flowType),
  } satisfies FarmFilters
}

/** The same question that the server answers, for farms that it does not know yet. */
export function fitsFilters(farm: ListedFarm, filters: FarmFilters) {
  const search = filters.search?.toLowerCase()
  return (
    (!filters.branchId || farm.branch_id === filters.branchId) &&
    (!filters.investorId || farm.investor_id === filters.investorId) &&
    (!filters.status || farm.status === filters.status) &&
    (!filters.flowType || farmTypeOf(farm.flow_type) === filters.flowType) &&
    (!search ||
      [farm.name, farm.farm_code, farm.owner_name, farm.city].some((text) =>
        text?.toLowerCase().includes(search),
      ))
  )
}
