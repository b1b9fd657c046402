create table farms (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  farm_code text not null check (farm_code <> ''),
  name text not null check (name <> ''),
  owner_name text,
  investor_id uuid references customers on delete set null,
  branch_id uuid references branches on delete set null,
  country text,
  city text,
  region text,
  address text,
  land_price numeric(14, 3),
  area_total numeric,
  area_cultivated numeric,
  soil_type text,
  water_source text,
  has_electricity boolean not null default false,
  has_roads boolean not null default false,
  currency text not null default 'USD',
  status text not null default 'active',
  flow_type text not null default 'manage',
  establishment_date date,
  management_start_date date,
  management_end_date date,
  management_type text,
  assigned_engineer_id uuid references employees on delete set null,
  notes text,
  investor_visibility jsonb,
  infrastructure jsonb,
  created_by uuid,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  archived_at timestamptz,
  unique nulls not distinct (subscription_id, farm_code)
);
create index on farms (created_at desc, id desc) where archived_at is null;
create index on farms (investor_id);
call protect_company_table('farms', logged_as => 'farm',
  -- The REST paths hide it together with the farm's other costs.
  withheld => '{land_price}',
  readers => array['office', 'creator', 'id in (select my_farms())']);

create table farm_employees (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  farm_id uuid not null references farms on delete cascade,
  employee_id uuid not null references employees on delete cascade,
  role text not null default 'task_executor',
  assigned_at timestamptz not null default now(),
  unique (farm_id, employee_id)
);
create index on farm_employees (employee_id);
call protect_company_table('farm_employees', readers => '{farm_people}');

create table farm_projects (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  farm_id uuid not null references farms on delete cascade,
  project_type text not null,
  name text not null,
  area numeric,
  quantity numeric,
  unit text,
  status text not null default 'active',
  is_completed boolean not null default false,
  details text,
  notes text,
  founding_capital numeric(14, 3),
  start_date date,
  end_date date,
  planting_date date,
  harvest_date date,
  show_costs_to_investor boolean,
  show_revenue_to_investor boolean,
  show_profit_to_investor boolean,
  tree_blocks jsonb,
  data jsonb,
  created_by uuid,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  archived_at timestamptz
);
create index on farm_projects (farm_id) where archived_at is null;
call protect_company_table('farm_projects', readers => '{farm_people}', hidden_with => '{projects}',
  logged_as => 'farm_projects');
-- Investors get these from the REST paths, which leave out what is not shown to them.
create policy for_staff on farm_projects as restrictive for select to authenticated
  using ((select is_staff()));

create table farm_phases (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  farm_id uuid not null references farms on delete cascade,
  -- Rows created together keep the order in which they were sent.
  place bigint generated always as identity,
  phase_type text not null default 'custom',
  title text not null,
  status text not null default 'pending',
  completion_pct integer check (completion_pct between 0 and 100),
  phase_cost numeric(14, 3),
  show_cost_to_investor boolean not null default false,
  completed_at timestamptz,
  notes text,
  images jsonb not null default '[]' check (jsonb_typeof(images) = 'array'),
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);
create index on farm_phases (farm_id, place);
call protect_company_table('farm_phases', readers => '{farm_people}', rest_only => true,
  hidden_with => '{phases}');

create table farm_infrastructure (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  farm_id uuid not null references farms on delete cascade,
  item_type text not null,
  label text not null,
  status text not null default 'pending',
  notes text,
  cost numeric(14, 3),
  completed_at timestamptz,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  unique (farm_id, item_type)
);
call protect_company_table('farm_infrastructure', readers => '{farm_people}', rest_only => true,
  hidden_with => '{phases}');

-- The type of the phase to which a section of the checklist belongs.
create function phase_type_of(item_type text) returns text language sql immutable as $$
  select case when item_type in ('pumps', 'filters') then 'pumps_filters' else item_type end
$$;

-- Whether a section's cost is hidden from investors, because its phase hides its own.
create function phase_hides_cost(farm uuid, item_type text) returns boolean
  language sql stable as $$
    select exists (select from farm_phases where farm_id = farm
      and phase_type = phase_type_of(item_type) and not show_cost_to_investor)
  $$;

-- A phase that has a cost follows its sections, because not all their changes come with a sync. While
-- a farm is being established, a phase costs their sum, and keeps its cost when the last is deleted. On
-- a managed farm, where no tab can correct a phase, the difference is added to what was typed on it.
create function update_phase_cost() returns trigger
  language plpgsql security definer set search_path = public as $$
  declare
    item farm_infrastructure := coalesce(new, old);
    its_type text := phase_type_of(item.item_type);
    is_managed boolean := exists (
      select from farms where id = item.farm_id and flow_type = 'manage');
    total numeric := (
      select sum(cost) from farm_infrastructure
      where farm_id = item.farm_id and phase_type_of(item_type) = its_type);
  begin
    if new.cost is not distinct from old.cost then return null; end if;
    update farm_phases set phase_cost = case
      when is_managed
        then nullif(greatest(phase_cost + coalesce(new.cost, 0) - coalesce(old.cost, 0), 0), 0)
      when tg_op = 'DELETE' then coalesce(total, phase_cost)
      else total end
    where id = (
      select id from farm_phases
      where farm_id = item.farm_id and phase_type = its_type and phase_cost is not null
      order by place limit 1);
    return null;
  end
$$;
create trigger update_phase_cost after insert or update of cost or delete on farm_infrastructure
  for each row execute function update_phase_cost();

-- The costs of sections whose phase has no cost: added to those of the phases, each counts once.
create view infrastructure_outside_phases with (security_invoker) as
  select farm_id, item_type, label, cost from farm_infrastructure item
  where cost is not null and not exists (
    select from farm_phases
    where farm_id = item.farm_id and phase_type = phase_type_of(item_type) and phase_cost is not null);
