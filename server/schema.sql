create table profiles (
  id uuid primary key,
  full_name text,
  email text not null,
  phone text,
  avatar_url text,
  role text,
  branch_id uuid,
  subscription_id uuid,
  custom_modules jsonb,
  is_active boolean not null default true,
  updated_at timestamptz not null default now()
);
alter table profiles enable row level security;
create policy own_profile on profiles for select to authenticated using (id = auth.uid());
create policy change_own_profile on profiles for update to authenticated
  using (id = auth.uid()) with check (id = auth.uid());
grant usage on schema public to anon, authenticated, service_role;
grant select on all tables in schema public to authenticated;
grant update (full_name, updated_at) on profiles to authenticated;
