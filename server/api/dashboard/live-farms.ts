/**
 * What lies under an archived farm is not archived itself, but counts no more. Materialized, these
 * would lose their index, and be gone through once for every row that is joined to them.
 */
export const LIVE_FARMS = `live_farms as not materialized (
  select id as farm_id, currency, flow_type = 'establish' as is_establishing
  from farms where archived_at is null)`
