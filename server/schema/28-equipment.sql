create table farm_equipment (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  farm_id uuid not null references farms on delete cascade,
  name text not null check (name <> ''),
  type text not null default 'other',
  model text,
  serial_number text,
  status text not null default 'available',
  price numeric(14, 3) check (price >= 0),
  operator text,
  assigned_employee_id uuid references employees on delete set null,
  notes text,
  last_maintenance date,
  next_maintenance date,
  created_at timestamptz not null default now()
);
create index on farm_equipment (farm_id);
call protect_company_table('farm_equipment', withheld => '{price}', hidden_with => '{equipment}',
  readers => array['farm_people', 'assigned_employee_id in (select my_assignments())']);

create table equipment_maintenance_logs (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  farm_id uuid not null references farms on delete cascade,
  equipment_id uuid not null references farm_equipment on delete cascade,
  date date not null,
  type text not null check (type <> ''),
  description text,
  cost numeric(14, 3) check (cost >= 0),
  next_maintenance date,
  reported_by_name text,
  created_at timestamptz not null default clock_timestamp()
);
create index on equipment_maintenance_logs (equipment_id);
create index on equipment_maintenance_logs (farm_id);
call protect_company_table('equipment_maintenance_logs', rest_only => true,
  hidden_with => '{equipment}', readers => array['farm_people', 'equipment_id in (
    select id from farm_equipment where assigned_employee_id in (select my_assignments()))']);

-- Former holders: a fault that they found while they had the equipment may be reported late.
create table former_equipment_holders (
  equipment_id uuid references farm_equipment on delete cascade,
  employee_id uuid,
  primary key (equipment_id, employee_id)
);
alter table former_equipment_holders enable row level security;

create function keep_former_holder() returns trigger
  language plpgsql security definer set search_path = public as $$
  begin
    insert into former_equipment_holders values (old.id, old.assigned_employee_id)
      on conflict do nothing;
    return null;
  end
$$;
create trigger keep_former_holder after update of assigned_employee_id on farm_equipment
  for each row when (old.assigned_employee_id is distinct from new.assigned_employee_id
    and old.assigned_employee_id is not null)
  execute function keep_former_holder();

-- What the maintenance of each piece of equipment has cost, in its farm's currency.
create view equipment_costs with (security_invoker) as
  select equipment.farm_id, equipment.name as equipment_name, sum(cost) as total_cost
  from equipment_maintenance_logs join farm_equipment equipment on equipment.id = equipment_id
  group by equipment.id having sum(cost) > 0;
