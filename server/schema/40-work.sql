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
  -- A login account or an employee record; without either the task is open to all field staff.
  assigned_to uuid,
  images text[],
  created_by uuid,
  created_at timestamptz not null default now(),
  completed_at timestamptz,
  archived_at timestamptz
);
call protect_company_table('general_tasks', logged_as => 'task',
  readers => array['managers', 'creator', 'assignee',
    'assigned_to is null and (select is_field_staff())']);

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
call protect_company_table('care_programs', readers => '{farm_people}',
  hidden_with => '{care_plan}');

create table care_program_tasks (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  farm_id uuid not null references farms on delete cascade,
  program_id uuid not null references care_programs on delete cascade,
  task_type text not null default 'other',
  title text not null,
  description text,
  scheduled_date date,
  priority text not null default 'medium',
  status text not null default 'pending',
  is_recurring boolean not null default true,
  recurrence_type text not null default 'monthly',
  -- The first task of the series, if this is a later one.
  series_id uuid,
  -- The series goes on from this day, even if one week's task was moved or the month has no 31st.
  series_day date,
  assigned_to uuid,
  execution_date date,
  execution_notes text,
  images text[],
  completed_at timestamptz,
  created_at timestamptz not null default now()
);
create index on care_program_tasks (program_id);
call protect_company_table('care_program_tasks', readers => '{farm_people}', rest_only => true,
  hidden_with => '{care_plan}');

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
  series_id uuid,
  series_day date,
  -- A login account or an employee record.
  assigned_to uuid,
  -- Only an account, because the app joins `profiles!assigned_to`.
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
call protect_company_table('monthly_care_tasks', readers => '{farm_people, assignee}',
  hidden_with => '{care_plan}');
-- Phones send a waiting insert into this table directly: it has no REST path.
create policy plans on monthly_care_tasks for insert to authenticated
  with check ((select may_plan())
    and farm_id in (select id from farms)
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

create table task_logs (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  task_id uuid not null references monthly_care_tasks on delete cascade,
  employee_id uuid not null,
  status text not null,
  notes text,
  created_at timestamptz not null default now()
);
call protect_company_table('task_logs', rest_only => true,
  readers => array['managers', 'employee_id = auth.uid()']);

-- Whoever may read a piece of work also reads the names of its farm and its assignee, even if they
-- can't open that farm. An archived farm has no name here.
create function name_of_farm(farm uuid, company uuid) returns text
  language sql stable security definer set search_path = public as $$
    select name from farms
      where id = farm and archived_at is null and subscription_id is not distinct from company
  $$;
create function name_of_assignee(assignee uuid, company uuid) returns text
  language sql stable security definer set search_path = public as $$
    select coalesce(full_name, email) from profiles
      where id = assignee and subscription_id is not distinct from company
    union all
    select full_name from employees where id = assignee and subscription_id is not distinct from company
  $$;
revoke execute on function name_of_farm, name_of_assignee from public, anon, authenticated;
grant execute on function name_of_farm, name_of_assignee to rest_server;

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
  cost numeric(14, 3),
  notes text,
  status text not null default 'pending',
  assigned_to uuid,
  images text[],
  completion_notes text,
  created_by uuid,
  created_at timestamptz not null default now(),
  archived_at timestamptz
);
call protect_company_table('agricultural_services', logged_as => 'service',
  readers => '{managers, creator, assignee}');

-- An archived farm hides its live services until it is restored. The bin lists the archived ones.
create function archived_farms() returns setof uuid
  language sql stable security definer set search_path = public as $$
    select id from farms where archived_at is not null
      and subscription_id is not distinct from my_subscription()
  $$;
create policy of_live_farms on agricultural_services as restrictive for select
  to authenticated, rest_server
  using (archived_at is not null or farm_id is null
    or farm_id not in (select archived_farms()));
