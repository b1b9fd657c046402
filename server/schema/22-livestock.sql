create table breeding_animals (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  farm_id uuid not null references farms on delete cascade,
  project_id uuid not null references farm_projects on delete cascade,
  tag text,
  name text,
  gender text not null default 'female' check (gender in ('female', 'male')),
  breed text,
  birth_year integer,
  age_years numeric,
  status text not null default 'active'
    check (status in ('active', 'sold', 'dead', 'culled', 'resting')),
  purchase_date date,
  purchase_price numeric(14, 3),
  weight_kg numeric,
  health_status text not null default 'healthy',
  treatments jsonb not null default '[]' check (jsonb_typeof(treatments) = 'array'),
  vaccines jsonb not null default '[]' check (jsonb_typeof(vaccines) = 'array'),
  pregnancy_date date,
  notes text,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  check (least(birth_year, age_years, purchase_price, weight_kg) >= 0),
  unique (project_id, id)
);
call protect_company_table('breeding_animals', readers => '{farm_people}', rest_only => true,
  hidden_with => '{projects}');

create table births (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  farm_id uuid not null references farms on delete cascade,
  project_id uuid not null references farm_projects on delete cascade,
  mother_id uuid,
  -- The daily record by which these newborn were entered, if any.
  daily_record_id uuid,
  birth_number text,
  birth_date date not null,
  gender text not null default 'unknown' check (gender in ('male', 'female', 'mixed', 'unknown')),
  breed text,
  live_count integer not null default 1,
  dead_count integer not null default 0,
  -- The young that edits have moved from `live_count` to `dead_count`. The daily log has their deaths.
  died_since integer not null default 0,
  birth_type text not null default 'single',
  birth_weight_kg numeric,
  health_status text not null default 'healthy',
  treatments jsonb not null default '[]' check (jsonb_typeof(treatments) = 'array'),
  vaccines jsonb not null default '[]' check (jsonb_typeof(vaccines) = 'array'),
  -- How many of the young have grown into the breeding stock, males too.
  transferred_to_mothers integer not null default 0,
  status text not null default 'alive'
    check (status in ('alive', 'sold', 'dead', 'culled', 'transferred')),
  notes text,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  check (least(live_count, dead_count, birth_weight_kg, transferred_to_mothers) >= 0),
  check (transferred_to_mothers <= live_count),
  foreign key (project_id, mother_id) references breeding_animals (project_id, id)
    on delete set null (mother_id)
);
create index on births (project_id, birth_date desc);
create index on births (mother_id);
create index on births (daily_record_id);
call protect_company_table('births', readers => '{farm_people}', rest_only => true,
  hidden_with => '{projects}');

-- The weights of a breeding animal or of a birth.
create table monthly_weights (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  farm_id uuid not null references farms on delete cascade,
  project_id uuid not null references farm_projects on delete cascade,
  animal_id uuid references breeding_animals on delete cascade,
  birth_id uuid references births on delete cascade,
  month_num integer not null check (month_num between 1 and 12),
  weight_kg numeric check (weight_kg >= 0),
  weighed_at date,
  check (num_nonnulls(animal_id, birth_id) = 1),
  unique (animal_id, month_num),
  unique (birth_id, month_num)
);
call protect_company_table('monthly_weights', readers => '{farm_people}', rest_only => true,
  hidden_with => '{projects}');
