create table sales_opportunities (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  opportunity_code text not null,
  request_type text not null,
  estimated_value numeric(14, 2),
  status text not null default 'new' check (status in (
    'new', 'contacted', 'in_discussion', 'proposal_sent', 'negotiating', 'won', 'lost', 'on_hold')),
  closing_probability numeric,
  last_contact date,
  next_followup date,
  notes text,
  customer_id uuid references customers on delete set null,
  branch_id uuid references branches on delete set null,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  archived_at timestamptz,
  unique nulls not distinct (subscription_id, opportunity_code)
);
call protect_company_table('sales_opportunities', readers => '{office}', logged_as => 'opportunity');
