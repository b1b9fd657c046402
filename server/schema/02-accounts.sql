-- A new table is open to the REST paths, under its policies, and closed to the app.
grant usage on schema public, auth to anon, authenticated, service_role, rest_server;
alter default privileges in schema public revoke all on tables from anon, authenticated;
alter default privileges in schema public grant all on tables to service_role, rest_server;

-- The company that runs Tarvio has no row here: its records have no subscription_id.
create table subscriptions (
  id uuid primary key default gen_random_uuid(),
  customer_id uuid,
  linked_user_id uuid,
  notes text,
  deletion_requested_at timestamptz,
  -- The logins that this request switched off, and that a restore switches on again.
  suspended_logins uuid[] not null default '{}',
  created_at timestamptz not null default now()
);

create table profiles (
  id uuid primary key references auth.users on delete cascade,
  full_name text,
  email text not null,
  phone text,
  avatar_url text,
  role text check (role in (
    'admin', 'super_admin', 'branch_manager', 'farm_manager', 'engineer', 'field_supervisor',
    'employee', 'sales_agent', 'contracts_officer', 'investor', 'client')),
  branch_id uuid,
  subscription_id uuid references subscriptions on delete cascade,
  -- The subscriber company from which this login was unlinked.
  unlinked_from uuid references subscriptions on delete set null,
  custom_modules jsonb,
  is_active boolean not null default true,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);

alter table subscriptions
  add foreign key (linked_user_id) references profiles on delete set null;

-- Who is asking. Policies call these inside a sub-select, so that they run once for a statement.
create function my_role() returns text
  language sql stable security definer set search_path = public as $$
    select role from profiles where id = auth.uid() and is_active
  $$;

create function my_subscription() returns uuid
  language sql stable security definer set search_path = public as $$
    select case
      when current_setting('tarvio.subscription', true) <> ''
        then current_setting('tarvio.subscription', true)::uuid
      else (select subscription_id from profiles where id = auth.uid())
    end
  $$;

create function is_manager() returns boolean language sql stable as $$
  select coalesce(my_role() in ('admin', 'super_admin', 'branch_manager', 'farm_manager'), false)
$$;

-- PLANNER_ROLES in src/lib/roles.ts.
create function may_plan() returns boolean language sql stable as $$
  select is_manager() or coalesce(my_role() = 'field_supervisor', false)
$$;

create function is_field_staff() returns boolean language sql stable as $$
  select coalesce(my_role() in ('engineer', 'field_supervisor', 'employee'), false)
$$;

-- OFFICE_ROLES in src/lib/roles.ts: their work needs every farm of the company. Others see the farms
-- they belong to.
create function sees_all_farms() returns boolean language sql stable as $$
  select is_manager() or coalesce(my_role() in ('sales_agent', 'contracts_officer'), false)
$$;

-- A new role is staff only once it is named in one of these.
create function is_staff() returns boolean language sql stable as $$
  select is_field_staff() or sees_all_farms()
$$;

-- A `!` before the hash locks a deactivated account, because no password fits it then.
create function locked_hash(hash text, is_active boolean) returns text language sql immutable as $$
  select case when is_active then '' else '!' end || ltrim(hash, '!')
$$;

-- Whoever may no longer sign in is signed out everywhere.
create function close_sessions() returns trigger
  language plpgsql security definer set search_path = public as $$
  begin
    update auth.users set encrypted_password = locked_hash(encrypted_password, new.is_active)
      where id = new.id;
    if not new.is_active then
      delete from auth.refresh_tokens where user_id = new.id;
      delete from auth.sessions where user_id = new.id;
    end if;
    return null;
  end
$$;
create trigger close_sessions after update of is_active on profiles
  for each row when (old.is_active is distinct from new.is_active) execute function close_sessions();

-- One row for each time that a super admin opened a subscriber's data in support mode.
create table support_sessions (
  id uuid primary key default gen_random_uuid(),
  token_hash text not null unique,
  subscription_id uuid not null references subscriptions on delete cascade,
  operator_id uuid not null references profiles on delete cascade,
  target_user_id uuid not null references profiles on delete cascade,
  created_at timestamptz not null default now(),
  expires_at timestamptz not null default now() + interval '8 hours',
  ended_at timestamptz
);

-- The successful answers to writes that had a key.
create table booked_writes (
  account_id uuid not null references profiles on delete cascade,
  key text not null,
  request text not null,
  status integer not null,
  answer text not null,
  primary key (account_id, key)
);

alter table subscriptions enable row level security;
alter table support_sessions enable row level security;
alter table booked_writes enable row level security;
revoke all on subscriptions, support_sessions, booked_writes from rest_server;
-- Before somebody deletes their account, the app asks whether the company ends with it.
create policy may_read on subscriptions for select to authenticated
  using (id = (select my_subscription()));
grant select (id, linked_user_id) on subscriptions to authenticated;
grant insert on booked_writes to rest_server;
create policy keeps on booked_writes for insert to rest_server with check (account_id = auth.uid());

alter table profiles enable row level security;
create policy may_read on profiles for select to authenticated, rest_server
  using (id = auth.uid() or ((select is_staff())
    and subscription_id is not distinct from (select my_subscription())));
create policy changes_own on profiles for update to authenticated, rest_server
  using (id = auth.uid()) with check (id = auth.uid());
grant select, update (full_name, updated_at) on profiles to authenticated;

-- Managers' notes on an account. They aren't in `profiles`, because the app reads its whole rows.
create table account_notes (
  account_id uuid primary key references profiles on delete cascade,
  notes text
);
alter table account_notes enable row level security;
create policy may_read on account_notes for select to rest_server
  using ((select is_staff()) and account_id = auth.uid()
    or (select is_manager()) and account_id in (select id from profiles));
