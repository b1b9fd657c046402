import { FARM_MONEY_KEYS } from '../../../src/features/farm-records/farm/investor-visibility'
import type { Kind } from '../records/records'
import { type ApiContext, isCustomer, refuse } from '../request/context'

type ShownMoney = { costs: boolean; revenue: boolean; profit: boolean }

/**
 * Which money of a farm, or of one of its projects, the caller may see: staff all, customers what is
 * not hidden from them. Whoever can't see the farm is refused.
 */
export async function shownMoney(context: ApiContext, farmId: string, projectId?: string) {
  const { db, caller } = context.var
  const { sees_project, ...shown } = await db.requireRow<ShownMoney & { sees_project: boolean }>(
    `select project.id is not null as sees_project,
       coalesce(show_costs_to_investor, keys->'${FARM_MONEY_KEYS.costs}' <> 'false', true) as costs,
       coalesce(show_revenue_to_investor, keys->'${FARM_MONEY_KEYS.revenue}' <> 'false', true) as revenue,
       coalesce(show_profit_to_investor, keys->'${FARM_MONEY_KEYS.profit}' <> 'false', true) as profit
     from farms left join farm_projects project on project.id = $2 and farm_id = farms.id,
       lateral (select case when project.id is null then investor_visibility end as keys) farm
     where farms.id = $1`,
    [farmId, projectId ?? null],
  )
  if (!isCustomer(caller)) return { costs: true, revenue: true, profit: true }
  // A farm that hides its projects hides their money too.
  return projectId && !sees_project ? refuse(404, 'السجل غير موجود') : shown
}

/** For records under a project: their price is null for customers if the project hides its costs. */
export const hidingCosts = (price: string): Required<Pick<Kind, 'select' | 'redact'>> => ({
  select: '(select show_costs_to_investor from farm_projects where id = project_id) as shows_costs',
  redact: ({ shows_costs, ...row }, caller) =>
    shows_costs === false && isCustomer(caller) ? { ...row, [price]: null } : row,
})
