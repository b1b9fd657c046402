create table contracts (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  contract_number text not null,
  title text not null,
  type text not null default 'service',
  status text not null default 'draft',
  start_date date,
  end_date date,
  value numeric(14, 2),
  currency text,
  notes text,
  client_id uuid references customers on delete set null,
  branch_id uuid references branches on delete set null,
  assigned_to uuid,
  farm_id uuid references farms on delete set null,
  signed_at timestamptz,
  created_at timestamptz not null default now(),
  archived_at timestamptz,
  unique nulls not distinct (subscription_id, contract_number)
);
call company_table('contracts', logged_as => 'contract',
  readers => array['office', 'client_id in (select my_customers())']);

create table contract_installments (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  contract_id uuid not null references contracts on delete cascade,
  name text not null,
  amount numeric(14, 2) not null,
  due_date date not null,
  status text not null default 'pending',
  paid_at timestamptz,
  notes text
);
create index on contract_installments (contract_id);
call company_table('contract_installments',
  readers => array['office', 'contract_id in (select id from contracts)']);

create table offers (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  offer_number text not null,
  type text not null default 'offer',
  status text not null default 'draft',
  client_id uuid references customers on delete set null,
  client_name text,
  contract_id uuid references contracts on delete set null,
  branch_id uuid references branches on delete set null,
  items jsonb not null default '[]',
  subtotal numeric(14, 2) not null default 0,
  discount_percent numeric not null default 0,
  vat_percent numeric not null default 15,
  total numeric(14, 2) not null default 0,
  notes text,
  valid_until date,
  due_date date,
  paid_at timestamptz,
  created_by uuid,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  archived_at timestamptz,
  unique nulls not distinct (subscription_id, offer_number)
);
call company_table('offers', logged_as => 'offer',
  readers => array['office', 'client_id in (select my_customers())']);

create table sales_opportunities (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  opportunity_code text not null,
  request_type text not null,
  estimated_value numeric(14, 2),
  status text not null default 'new',
  closing_probability numeric,
  last_contact date,
  next_followup date,
  notes text,
  customer_id uuid references customers on delete set null,
  branch_id uuid references branches on delete set null,
  created_at timestamptz not null default now(),
  archived_at timestamptz,
  unique nulls not distinct (subscription_id, opportunity_code)
);
call company_table('sales_opportunities', readers => '{office}');

create table investor_requests (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  user_id uuid references profiles on delete set null,
  customer_id uuid references customers on delete set null,
  farm_id uuid references farms on delete set null,
  request_type text not null,
  notes text not null,
  preferred_date date,
  attachment_url text,
  status text not null default 'new',
  admin_notes text,
  created_at timestamptz not null default now()
);
call company_table('investor_requests', readers => '{managers, owner}');
create policy answers on investor_requests for update to authenticated
  using ((select is_manager()) and subscription_id is not distinct from (select my_subscription()));
grant update (status, admin_notes) on investor_requests to authenticated;
