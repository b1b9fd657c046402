create table notifications (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null references profiles on delete cascade,
  type text not null default 'info',
  title text,
  body text,
  data jsonb,
  related_id uuid,
  is_read boolean not null default false,
  read_at timestamptz,
  created_at timestamptz not null default now()
);
create index on notifications (user_id, created_at desc);
alter table notifications enable row level security;
create policy own on notifications for all to authenticated, rest_server
  using (user_id = auth.uid()) with check (user_id = auth.uid());
create policy notifies on notifications for insert to authenticated, rest_server
  with check ((select is_manager()) and user_id in (select id from profiles));
grant select, insert, delete on notifications to authenticated;
grant update (read_at, is_read) on notifications to authenticated;

-- The signal has only the id, because a row may be too long for it; the realtime channel reads the row.
create function announce_notification() returns trigger language plpgsql as $$
  begin
    perform pg_notify('notification', new.id::text);
    return null;
  end
$$;
create trigger announce_notification after insert on notifications
  for each row execute function announce_notification();

create table notification_preferences (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null default auth.uid() references profiles on delete cascade,
  notification_type text not null,
  push_enabled boolean not null default true,
  unique (user_id, notification_type)
);
alter table notification_preferences enable row level security;
create policy own on notification_preferences for all to authenticated
  using (user_id = auth.uid()) with check (user_id = auth.uid());
grant select, insert, update on notification_preferences to authenticated;

-- Nobody gets a notification of a type that they have switched off, whichever code creates it.
create function withhold_notification() returns trigger
  language plpgsql security definer set search_path = public as $$
  begin
    perform from notification_preferences
      where user_id = new.user_id and notification_type = new.type and not push_enabled;
    return case when found then null else new end;
  end
$$;
create trigger withhold_notification before insert on notifications
  for each row execute function withhold_notification();

create table email_preferences (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null default auth.uid() references profiles on delete cascade,
  notification_type text not null,
  email_enabled boolean not null default true,
  updated_at timestamptz not null default now(),
  unique (user_id, notification_type)
);
alter table email_preferences enable row level security;
create policy own on email_preferences for all to authenticated
  using (user_id = auth.uid()) with check (user_id = auth.uid());
grant select, insert, update on email_preferences to authenticated;

create table pending_emails (
  id uuid primary key default gen_random_uuid(),
  to_email text not null,
  subject text not null,
  content text not null,
  notification_type text not null,
  status text not null default 'pending',
  created_at timestamptz not null default now()
);
create index on pending_emails (created_at, id desc);
alter table pending_emails enable row level security;
create policy may_read on pending_emails for select to authenticated, rest_server
  using ((select my_role()) = 'super_admin' and (select my_subscription()) is null);
grant select on pending_emails to authenticated;

create table email_logs (
  id uuid primary key default gen_random_uuid(),
  to_email text not null,
  subject text not null,
  content text not null,
  notification_type text not null,
  status text not null,
  error_message text,
  sent_at timestamptz
);
create index on email_logs (sent_at desc nulls last);
alter table email_logs enable row level security;
create policy may_read on email_logs for select to authenticated, rest_server
  using ((select my_role()) = 'super_admin' and (select my_subscription()) is null);
grant select on email_logs to authenticated;

create table app_diagnostic_logs (
  id uuid primary key default gen_random_uuid(),
  session_id text not null,
  user_id uuid,
  role text,
  platform text,
  app_version text,
  event text not null,
  data jsonb,
  created_at timestamptz not null default now()
);
-- Anybody may add rows: the app also reports errors before somebody has signed in, and a phone sends its
-- waiting rows in batches, also those of the account that was signed in before.
alter table app_diagnostic_logs enable row level security;
create policy reports on app_diagnostic_logs for insert to anon, authenticated with check (true);
grant insert on app_diagnostic_logs to anon, authenticated;

create table audit_logs (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  user_id uuid,
  user_name text,
  action text not null,
  entity_type text not null,
  entity_id uuid,
  entity_label text,
  metadata jsonb not null default '{}',
  created_at timestamptz not null default now()
);
create index on audit_logs (created_at desc);
create index on audit_logs (entity_id);
call protect_company_table('audit_logs', readers => '{managers}');
