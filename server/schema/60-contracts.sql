create table contracts (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  contract_number text not null,
  title text not null,
  type text not null default 'service',
  status text not null default 'draft',
  start_date date,
  end_date date,
  value numeric(14, 3),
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
call protect_company_table('contracts', logged_as => 'contract',
  readers => array['office', 'client_id in (select my_customers())']);

create table contract_installments (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  contract_id uuid not null references contracts on delete cascade,
  name text not null,
  amount numeric(14, 3) not null,
  due_date date not null,
  status text not null default 'pending',
  paid_at timestamptz,
  notes text
);
create index on contract_installments (contract_id);
call protect_company_table('contract_installments',
  -- The staff's notes on a payment, whose client reads the same table.
  withheld => '{notes}',
  readers => array['office', 'contract_id in (select id from contracts)']);

create table contract_files (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  contract_id uuid not null references contracts on delete cascade,
  file_name text not null,
  file_type text not null check (file_type in ('uploaded_by_admin', 'signed_by_client')),
  storage_path text not null unique,
  created_at timestamptz not null default now()
);
create index on contract_files (contract_id);
call protect_company_table('contract_files', rest_only => true,
  readers => array['office', 'contract_id in (select id from contracts)']);

-- The address of a file stops working when its record is deleted, also with the whole contract.
create function forget_contract_file() returns trigger
  language plpgsql security definer set search_path = public as $$
  begin
    delete from files where bucket = 'contract-files' and path = old.storage_path;
    return null;
  end
$$;
create trigger forget_file after delete on contract_files
  for each row execute function forget_contract_file();
