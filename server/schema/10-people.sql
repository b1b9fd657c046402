create table branches (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  code text not null,
  name text not null,
  country text,
  city text,
  address text,
  manager_name text,
  phone text,
  email text,
  status text not null default 'active',
  opening_date date,
  notes text,
  created_by uuid,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  archived_at timestamptz,
  unique nulls not distinct (subscription_id, code)
);
call protect_company_table('branches', readers => '{staff}', logged_as => 'branch');
alter table profiles add foreign key (branch_id) references branches on delete set null;

create table employees (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  employee_code text,
  full_name text not null,
  national_id text,
  phone text,
  email text,
  branch_id uuid references branches on delete set null,
  direct_manager_id uuid references employees on delete set null,
  role_title text,
  department text,
  join_date date,
  contract_type text not null default 'permanent',
  salary numeric(14, 2),
  id_verified boolean not null default false,
  status text not null default 'active',
  notes text,
  user_id uuid references profiles on delete set null,
  created_by uuid,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  archived_at timestamptz,
  unique nulls not distinct (subscription_id, employee_code)
);
create index on employees (user_id);
call protect_company_table('employees', readers => '{staff}', logged_as => 'employee');

-- The staff see each other, but pay, identity number and notes are for managers and the person alone.
create view permanent_employees with (security_barrier) as
  select id, subscription_id, employee_code, full_name,
    case when sees_all then national_id end as national_id,
    phone, email, branch_id, direct_manager_id, role_title, department, join_date, contract_type,
    case when sees_all then salary end as salary,
    id_verified, status, case when sees_all then notes end as notes,
    user_id, created_by, created_at, updated_at, archived_at
  from employees, lateral (select (select is_manager()) or user_id = auth.uid()) reader (sees_all)
  where subscription_id is not distinct from (select my_subscription()) and (select is_staff());
revoke select on employees from authenticated;
grant select (id, full_name, employee_code, role_title) on employees to authenticated;
revoke all on permanent_employees from rest_server;
grant select on permanent_employees to authenticated, rest_server;

create table employee_notes (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  employee_id uuid references employees on delete cascade,
  user_id uuid references profiles on delete set null,
  type text not null default 'note',
  title text not null,
  body text not null,
  attachment_url text,
  status text not null default 'pending' check (status in ('pending', 'seen', 'resolved')),
  response text,
  created_at timestamptz not null default now()
);
call protect_company_table('employee_notes', rest_only => true,
  readers => array['managers', 'owner', $$(select my_role()) = 'field_supervisor'$$]);

create table workers (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  full_name text not null,
  national_id text,
  phone text,
  branch_id uuid references branches on delete set null,
  daily_rate numeric(14, 2) not null default 0 check (daily_rate >= 0),
  status text not null default 'active',
  notes text,
  created_by uuid,
  created_at timestamptz not null default now(),
  archived_at timestamptz
);
call protect_company_table('workers', readers => '{staff}', rest_only => true, logged_as => 'daily_worker');

-- The same for workers who are paid by the day, but for managers alone: a worker has no account.
create view daily_workers with (security_barrier) as
  select id, subscription_id, full_name,
    case when (select is_manager()) then national_id end as national_id,
    phone, branch_id,
    case when (select is_manager()) then daily_rate end as daily_rate,
    status,
    case when (select is_manager()) then notes end as notes,
    created_by, created_at, archived_at
  from workers
  where subscription_id is not distinct from (select my_subscription()) and (select is_staff());
revoke all on daily_workers from rest_server;
grant select on daily_workers to authenticated, rest_server;

create table daily_work_logs (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  daily_worker_id uuid not null references workers on delete cascade,
  work_date date not null,
  hours_worked numeric not null check (hours_worked > 0 and hours_worked <= 24),
  task_description text,
  farm_name text,
  created_by uuid,
  created_at timestamptz not null default now(),
  unique (daily_worker_id, work_date)
);
call protect_company_table('daily_work_logs', readers => '{staff}');

create table customers (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  customer_code text not null,
  full_name text not null,
  phone text,
  email text,
  country text,
  city text,
  type text not null default 'customer',
  status text not null default 'active',
  service_type text,
  service_status text,
  branch_id uuid references branches on delete set null,
  assigned_employee_id uuid references employees on delete set null,
  source text not null default 'direct',
  last_contact_date date,
  notes text,
  user_id uuid references profiles on delete set null,
  created_by uuid,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  archived_at timestamptz,
  unique nulls not distinct (subscription_id, customer_code)
);
create index on customers (user_id);
call protect_company_table('customers', readers => '{staff, owner}', logged_as => 'customer',
  -- The staff's notes on a customer, who reads the same table.
  withheld => '{source, last_contact_date, service_status, notes}');
alter table subscriptions
  add foreign key (customer_id) references customers on delete set null;
