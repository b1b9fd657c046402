/*
 * Adds many farms in SQL with names, cities and states picked by remainders of a counter, then
 * gives them projects and phases. It first reads the highest farm code in use, so the new codes
 * carry on from there. The inserts touch only farms without a subscription.
 */
import type { Transaction } from '@electric-sql/pglite'
import { COUNTRY } from './rows'

/** Adds `count` farms, to measure how the app copes with them. */
export async function fillWithFarms(db: Transaction, count: number) {
  // Only codes of FM- and one to nine digits count, which keeps the cast within the range of int.
  // Other codes give null, which max ignores, and an empty table starts from 0.
  const { rows } = await db.query<{ last: number }>(
    `select coalesce(max(substring(farm_code from '^FM-(\\d{1,9})$')::int), 0) as last
     from farms where subscription_id is null`,
  )
  // Codes are padded to at least three digits: after 12 comes FM-013. The length grows with the
  // number because lpad would cut 1000 down to 100. Each fifth farm is an active one being
  // established, and the rest are managed.
  await db.query(
    `with kinds as (select
       array['مزرعة', 'بستان', 'مشروع', 'واحة'] as kinds,
       array['الربيع', 'السلام', 'النور', 'الخير', 'الهدى', 'الياسمين', 'السنابل'] as names,
       array['الرياض', 'بريدة', 'حائل', 'تبوك', 'أبها', 'سكاكا'] as cities,
       array['under_management', 'active', 'active', 'inactive', 'suspended'] as states)
     insert into farms (farm_code, name, city, country, status, flow_type, area_total,
       area_cultivated, currency, investor_id, branch_id, created_at)
     select 'FM-' || lpad(($2::int + n)::text, greatest(3, length(($2::int + n)::text)), '0'),
       kinds[1 + n % 4] || ' ' || names[1 + n % 7] || ' ' || n,
       cities[1 + n % 6], '${COUNTRY}',
       case when n % 5 = 0 then 'active' else states[1 + n % 5] end,
       case when n % 5 = 0 then 'establish' else 'manage' end,
       20 + n % 300, 10 + n % 200, 'SAR',
       (select id from customers where subscription_id is null and archived_at is null
         order by customer_code offset n % 6 limit 1),
       (select id from branches where subscription_id is null and archived_at is null
         order by id offset n % 3 limit 1),
       now() - n * interval '7 hours'
     from kinds, generate_series(1, $1::int) n`,
    [count, rows[0]?.last],
  )
  // Two projects go to each farm that has none, including farms that were there before. Farms
  // being established and still without phases copy the phases of one farm that has them, so at
  // least one such farm must exist or nothing is copied.
  await db.exec(`
    insert into farm_projects (farm_id, name, project_type, area, unit, status, start_date)
      select farms.id, title, type, area, 'dunum', state, current_date - 200
      from farms, (values ('نخيل', 'palm', 12, 'producing'), ('طماطم', 'tomato', 4, 'active'))
        as projects (title, type, area, state)
      where not exists (select from farm_projects where farm_id = farms.id)
        and farms.subscription_id is null;
    insert into farm_phases (farm_id, phase_type, title, status, completion_pct)
      select farms.id, phase_type, phase.title, phase.status, completion_pct
      from farms, lateral (
        select * from farm_phases
          where farm_id = (select farm_id from farm_phases where subscription_id is null limit 1)
          order by place
      ) phase
      where flow_type = 'establish' and farms.subscription_id is null
        and not exists (select from farm_phases where farm_id = farms.id);
    analyze;`)
}
