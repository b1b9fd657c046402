/**
 * The farms that count: what belongs to an archived one isn't archived itself. `not materialized`, or
 * PostgreSQL would read all farms for every joined row.
 */
export const LIVE_FARMS = `live_farms as not materialized (
  select id as farm_id, currency, flow_type = 'establish' as is_establishing
  from farms where archived_at is null)`
