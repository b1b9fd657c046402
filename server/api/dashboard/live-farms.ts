/**
 * The live farms. Rows are joined to them, because what belongs to an archived farm isn't archived
 * itself. Without `not materialized`, PostgreSQL would read all farms for every joined row.
 */
export const LIVE_FARMS = `live_farms as not materialized (
  select id as farm_id, currency, flow_type = 'establish' as is_establishing
  from farms where archived_at is null)`
