import type { ApiContext } from '../request/context'
import type { Fields } from './records'

/**
 * A new record without a branch, or with one that is archived by now, gets that of its farm, else of
 * its assignee, of its client, or of whoever enters it. Edits must not use this: it would move the
 * record to another branch.
 */
export async function withBranch(
  body: Fields,
  { var: { db, caller } }: ApiContext,
): Promise<Fields> {
  const { branch_id, farm_id, assigned_to, client_id } = body
  const origins = [branch_id, farm_id, assigned_to, client_id, caller.id]
  const branch = await db.withoutPolicies(() =>
    db.row(
      `select branches.id
       from unnest($1::uuid[]) with ordinality origin (id, place) join (
         select id, id as branch_id from branches union all select id, branch_id from farms
         union all select id, branch_id from profiles union all select id, branch_id from employees
         union all select id, branch_id from customers
       ) belonging using (id) join branches on branches.id = branch_id
       where archived_at is null and subscription_id is not distinct from $2
       order by place limit 1`,
      [origins.map((id) => id || null), caller.subscriptionId],
    ),
  )
  return { ...body, branch_id: branch?.id ?? null }
}
