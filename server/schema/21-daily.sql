create table daily_records (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  farm_id uuid not null references farms on delete cascade,
  project_id uuid,
  project_category text,
  record_date date not null,
  operations_performed jsonb,
  production_quantity numeric,
  production_unit text,
  costs_amount numeric(14, 3),
  costs_notes text,
  sale_status text not null default 'none'
    check (sale_status in ('none', 'sold', 'stored', 'split')),
  sale_quantity numeric,
  stored_quantity numeric,
  sale_price_per_unit numeric,
  total_revenue numeric(14, 3),
  buyer_name text,
  record_source text,
  extra_data jsonb,
  notes text,
  entered_by uuid references profiles on delete set null,
  created_at timestamptz not null default now(),
  check (least(production_quantity, costs_amount, sale_quantity, stored_quantity,
    sale_price_per_unit, total_revenue) >= 0)
);
create index on daily_records (farm_id, record_date desc);
create index on daily_records (project_id);
call protect_company_table('daily_records', readers => '{farm_people}');
-- Investors get these from the REST paths, which leave out what is not shown to them.
create policy for_staff on daily_records as restrictive for select to authenticated
  using ((select is_staff()));

-- The records of a project in the recycle bin are hidden until it is restored.
create function archived_projects() returns setof uuid
  language sql stable security definer set search_path = public as $$
    select id from farm_projects where archived_at is not null
      and subscription_id is not distinct from my_subscription()
  $$;
create policy of_live_projects on daily_records as restrictive for select to authenticated
  using ((project_id in (select archived_projects())) is not true);

create table nursery_items (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  farm_id uuid not null references farms on delete cascade,
  project_id uuid not null references farm_projects on delete cascade,
  name text not null check (name <> ''),
  category text not null default 'tree',
  count numeric not null default 0 check (count >= 0),
  cost_price numeric check (cost_price >= 0),
  -- Stays true when somebody deletes the record of the cost, so that it isn't booked again.
  is_cost_booked boolean not null default false,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);
create index on nursery_items (project_id);
call protect_company_table('nursery_items', readers => '{farm_people}', rest_only => true,
  hidden_with => '{projects}');

create table project_inventory (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  farm_id uuid not null,
  project_id uuid references farm_projects on delete cascade,
  nursery_item_id uuid unique references nursery_items on delete cascade,
  current_stock numeric not null default 0,
  stock_unit text,
  last_updated timestamptz not null default now(),
  created_at timestamptz not null default clock_timestamp()
);
create index on project_inventory (project_id);
create index on project_inventory (farm_id);
call protect_company_table('project_inventory', readers => '{farm_people}',
  hidden_with => '{projects, production}');

create table warehouse_items (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  farm_id uuid not null references farms on delete cascade,
  name text not null check (name <> ''),
  category text not null default 'other',
  quantity numeric not null default 0,
  unit text not null default 'kg',
  price_per_unit numeric not null default 0 check (price_per_unit >= 0),
  notes text,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);
create index on warehouse_items (farm_id);
call protect_company_table('warehouse_items', readers => '{farm_people}', rest_only => true);
-- For the alerts, which read with the caller's rights.
grant select (farm_id, name, quantity) on warehouse_items to authenticated;
create policy for_staff on warehouse_items as restrictive for select to authenticated
  using ((select is_staff()));

-- People don't write the stock: triggers work it out from the daily records, and a nursery item's row
-- from its count.

-- By how much a record changes the stock. Produce that was sold at once was never in it.
create function stock_change(entry daily_records) returns numeric language sql immutable as $$
  select coalesce(entry.stored_quantity, 0) - case
    when entry.record_source in ('stock_sale', 'nursery_sale') then coalesce(entry.sale_quantity, 0)
    else 0 end
$$;

-- People write the kilogram in several ways.
create function plain_unit(unit text) returns text language sql immutable as $$
  select case when trim(unit) in ('كجم', 'كغم', 'كيلو') then 'كغ'
    when trim(unit) <> all (array['', '—']) then trim(unit) end
$$;

-- The unit in which a quantity is counted. Without a unit it is the one that the app shows. A record
-- of a nursery's item counts in «شتلة», because it may have the item's name as its unit.
create function counted_unit(unit text, project_type text, extra_data jsonb default null)
returns text language sql immutable as $$
  select coalesce(case when extra_data->>'nursery_item_id' <> '' then 'شتلة' end, plain_unit(unit), case
    when coalesce(project_type, '') = '' then 'وحدة'
    when project_type in ('sheep', 'cows', 'cattle', 'goat', 'camel') then 'لتر'
    when project_type in ('chicken', 'poultry') then 'بيضة'
    else 'كغ' end)
$$;

create function move_stock(entry daily_records, change numeric) returns void language plpgsql as $$
  declare
    item constant text := entry.extra_data->>'nursery_item_id';
    left_over numeric;
  begin
    -- The farm or project is being deleted for good, and its stock with it.
    if change = 0 or not exists (
      select from farm_projects join farms on farms.id = farm_id
        where farm_projects.id = entry.project_id
    ) then return; end if;

    if item is null then
      -- Kilos and crates don't add up: each unit has its row, and an empty row takes the next unit.
      update project_inventory set
        current_stock = current_stock + change,
        stock_unit = case when is_same then coalesce(stock_unit, entry.production_unit)
          else entry.production_unit end,
        last_updated = now()
      from (
        select stock.id, is_same from project_inventory stock
          join farm_projects project on project.id = stock.project_id,
          lateral (select counted_unit(stock_unit, project_type)
            = counted_unit(entry.production_unit, project_type)) unit (is_same)
        where stock.project_id = entry.project_id and nursery_item_id is null
          and (is_same or current_stock = 0)
        order by is_same desc, stock.created_at limit 1
      ) target
      where project_inventory.id = target.id;
      if not found then
        insert into project_inventory
          (subscription_id, farm_id, project_id, current_stock, stock_unit)
        values (entry.subscription_id, entry.farm_id, entry.project_id, change,
          entry.production_unit);
      end if;
      return;
    end if;

    select count + change into left_over from nursery_items
      where id::text = item and project_id = entry.project_id;
    if left_over < 0 then
      raise 'الكمية أكبر من الشتلات المتوفرة من هذا الصنف' using errcode = 'TV409';
    end if;
    update nursery_items set count = left_over
      where id::text = item and project_id = entry.project_id;
  end
$$;

create function update_stock() returns trigger
  language plpgsql security definer set search_path = public as $$
  begin
    if tg_op = 'UPDATE' and new.extra_data->>'nursery_item_id' = old.extra_data->>'nursery_item_id'
    then
      -- In one step, because taking the old quantity out first would be refused if some were sold since.
      perform move_stock(new, stock_change(new) - stock_change(old));
    else
      if tg_op <> 'INSERT' then perform move_stock(old, -stock_change(old)); end if;
      if tg_op <> 'DELETE' then perform move_stock(new, stock_change(new)); end if;
    end if;
    return null;
  end
$$;
create trigger update_stock
  after insert or delete or update of stored_quantity, sale_quantity, production_unit, extra_data
  on daily_records for each row execute function update_stock();

create function follow_nursery_item() returns trigger
  language plpgsql security definer set search_path = public as $$
  begin
    insert into project_inventory
      (subscription_id, farm_id, project_id, nursery_item_id, current_stock, stock_unit)
    values (new.subscription_id, new.farm_id, new.project_id, new.id, new.count, 'شتلة')
    on conflict (nursery_item_id) do update
      set current_stock = new.count, last_updated = now();
    return null;
  end
$$;
create trigger follow_nursery_item after insert or update of count on nursery_items
  for each row execute function follow_nursery_item();

-- A stored amount as the app reads it: the number at the start of its text.
create function amount_of(stored jsonb) returns numeric language sql immutable as $$
  select coalesce(
    substring(stored #>> '{}' from '^\s*([-+]?(?:\d+\.?\d*|\.\d+)(?:[eE][-+]?\d{1,2})?)')::numeric, 0)
$$;

create function entries_in(list jsonb) returns setof jsonb language sql immutable as $$
  select jsonb_array_elements(case when jsonb_typeof(list) = 'array' then list else '[]' end)
$$;

-- Costs and revenue of the work on farms: the daily records (`is_record`), and the costs and harvests
-- that were typed into a project. Projects in the recycle bin are left out. Totals of one farm or
-- project use the records alone, because the app adds the project's entries itself. A herd's `revenues`
-- are left out, because each has a daily record. Each part joins the farms by itself, because one join
-- over both would read all farms for every row.
create view farm_money with (security_invoker) as
  select farm_id, currency, farms.archived_at is null as is_live,
    project_id, record_date, entered_by, record_source, extra_data,
    production_quantity, production_unit, stored_quantity, sale_quantity, sale_price_per_unit,
    costs_amount, total_revenue, true as is_record
  from daily_records record join farms on farms.id = farm_id
  where (project_id in (select archived_projects())) is not true
  union all
  select farm_id, currency, farms.archived_at is null, project.id,
    null, null, null, null, null, null, null, null, null, costs, revenue, false
  from farm_projects project join farms on farms.id = farm_id, lateral (
    select amount_of(entry->'amount') as costs, null::numeric as revenue
      from entries_in(data->'costs') entry where data->>'cost_method' is distinct from 'direct'
    union all
    select amount_of(data->'direct_cost'), null
      where data->>'cost_method' = 'direct' or jsonb_typeof(data->'costs') is distinct from 'array'
    union all
    select null, round(amount_of(entry->'quantity') * amount_of(entry->'price'), 3)
      from entries_in(data->'production_entries') entry
  ) project_entries
  where project.archived_at is null and coalesce(costs, revenue) <> 0
    and data ?| array['costs', 'direct_cost', 'production_entries'];
