create table content_sections (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  type text not null,
  title text not null default '',
  page_target text not null,
  position integer not null,
  is_visible boolean not null default true,
  content jsonb not null default '{}',
  visible_roles jsonb,
  created_by uuid,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);
create index on content_sections (page_target, position);
-- The farm's id, with which the name of a single farm's page ends.
create function farm_of_page(page text) returns uuid language sql immutable as $$
  select substring(page from '[0-9a-f]{8}(?:-[0-9a-f]{4}){3}-[0-9a-f]{12}$')::uuid
$$;

-- Managers edit sections and read all of them. Others read no hidden one, and none of a farm that they
-- can't see. The REST path checks the roles for which a section is meant, because it has their labels.
call protect_company_table('content_sections', rest_only => true, readers => array['managers',
  $$is_visible and (farm_of_page(page_target) is null
    or exists (select from farms where id = farm_of_page(page_target) and archived_at is null))$$]);

-- Whole documents that a company's managers edit: the theme, the menus, the tabs of a farm.
create table settings (
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  name text not null,
  value jsonb not null,
  updated_at timestamptz not null default now(),
  unique nulls not distinct (subscription_id, name)
);
-- Companies read the operator's theme, but not its menus and tabs: without their own, the app has defaults.
alter table settings enable row level security;
create policy may_read on settings for select to rest_server
  using (subscription_id is not distinct from (select my_subscription())
    or (name = 'theme' and subscription_id is null));
create policy adds on settings for insert to rest_server
  with check (subscription_id is not distinct from (select my_subscription()));
create policy changes on settings for update to rest_server
  using (subscription_id is not distinct from (select my_subscription()));

-- Every file that the upload service took.
create table files (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  bucket text not null,
  path text not null,
  name text not null,
  mime_type text not null,
  size integer not null,
  farm_id uuid references farms on delete cascade,
  in_library boolean not null default false,
  -- Nobody uploaded it: its content lies in `server/seed/demo-files`.
  is_demonstration boolean not null default false,
  uploaded_by uuid references profiles on delete set null,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  unique (bucket, path)
);
create index on files (farm_id);
call protect_company_table('files', rest_only => true, hidden_with => '{documents}',
  readers => array['farm_people', 'uploaded_by = auth.uid()',
    'farm_id is null and (select is_staff())']);
