create table general_tasks (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  branch_id uuid references branches on delete set null,
  farm_id uuid references farms on delete cascade,
  task_type text not null default 'admin_task',
  title text not null,
  description text,
  priority text not null default 'medium',
  status text not null default 'pending',
  due_date date,
  notes text,
  -- A login account or an employee record.
  assigned_to uuid,
  images text[],
  created_by uuid,
  created_at timestamptz not null default now(),
  completed_at timestamptz,
  archived_at timestamptz
);
call company_table('general_tasks', logged_as => 'task',
  readers => '{managers, creator, assignee}');

create table care_programs (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  farm_id uuid not null references farms on delete cascade,
  year_month text not null check (year_month ~ '^\d{4}-(0[1-9]|1[0-2])$'),
  title text not null,
  status text not null default 'active',
  created_at timestamptz not null default now(),
  unique (farm_id, year_month)
);
call company_table('care_programs', readers => '{farm_people}');

create table monthly_care_tasks (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  farm_id uuid not null references farms on delete cascade,
  task_type text not null default 'other',
  title text not null,
  description text,
  scheduled_date date,
  priority text not null default 'medium',
  status text not null default 'pending',
  is_recurring boolean not null default false,
  recurrence_type text not null default 'none',
  -- A login account or an employee record; assigned_profile repeats it when it is an account.
  assigned_to uuid,
  assigned_profile uuid,
  created_by uuid,
  completed_at timestamptz,
  completed_by uuid,
  notes text,
  images text[],
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  archived_at timestamptz,
  constraint assigned_to foreign key (assigned_profile) references profiles on delete set null
);
create index on monthly_care_tasks (farm_id);
call company_table('monthly_care_tasks', readers => '{farm_people, assignee}');
-- Work planned without a connection arrives here.
create policy plans on monthly_care_tasks for insert to authenticated
  with check ((select is_staff()) and farm_id in (select id from farms)
    and subscription_id is not distinct from (select my_subscription()));
grant insert on monthly_care_tasks to authenticated;

create function find_assigned_profile() returns trigger
  language plpgsql security definer set search_path = public as $$
  begin
    new.assigned_profile := (select id from profiles where id = new.assigned_to);
    return new;
  end
$$;
create trigger find_assigned_profile before insert or update of assigned_to on monthly_care_tasks
  for each row execute function find_assigned_profile();

create table agricultural_services (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  branch_id uuid references branches on delete set null,
  farm_id uuid references farms on delete cascade,
  service_type text,
  title text not null,
  description text,
  location text,
  scheduled_date date,
  completion_date date,
  cost numeric(14, 2),
  notes text,
  status text not null default 'pending',
  assigned_to uuid,
  images text[],
  completion_notes text,
  created_at timestamptz not null default now(),
  archived_at timestamptz
);
call company_table('agricultural_services', logged_as => 'service',
  readers => '{managers, assignee}');
