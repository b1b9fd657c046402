create table assets (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  branch_id uuid references branches on delete set null,
  farm_id uuid references farms on delete set null,
  asset_code text not null check (asset_code <> ''),
  name text not null check (name <> ''),
  asset_type text not null,
  model text,
  serial_number text,
  current_location text,
  status text not null default 'available',
  price numeric(14, 2) check (price >= 0),
  notes text,
  assigned_to uuid references employees on delete set null,
  -- When the holder last changed, also to nobody.
  assigned_date date,
  last_maintenance date,
  next_maintenance date,
  created_at timestamptz not null default now(),
  archived_at timestamptz,
  unique nulls not distinct (subscription_id, asset_code)
);
call protect_company_table('assets', withheld => '{price}', logged_as => 'asset',
  readers => array['office', 'assignee', $$(select my_role()) = 'engineer'$$,
    'not (select is_staff()) and farm_id in (select my_farms())']);

create table asset_custody_logs (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  asset_id uuid not null references assets on delete cascade,
  from_employee uuid references employees on delete set null,
  to_employee uuid references employees on delete set null,
  transfer_date date not null,
  location text,
  notes text,
  created_at timestamptz not null default clock_timestamp()
);
create index on asset_custody_logs (asset_id);
call protect_company_table('asset_custody_logs', rest_only => true,
  readers => array['(select is_staff()) and exists (select from assets where id = asset_id)']);

create table asset_maintenance_logs (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  asset_id uuid not null references assets on delete cascade,
  maintenance_date date not null,
  maintenance_type text not null check (maintenance_type <> ''),
  description text,
  cost numeric(14, 2) check (cost >= 0),
  next_maintenance date,
  created_at timestamptz not null default clock_timestamp()
);
create index on asset_maintenance_logs (asset_id);
call protect_company_table('asset_maintenance_logs', rest_only => true,
  readers => array['exists (select from assets where id = asset_id)']);
