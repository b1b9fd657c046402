-- What a person may read stands here once, for the tables that the app reads by itself and for the
-- REST paths alike. Writing goes through the REST paths, which know who may change what; they too
-- never leave the company. The few tables that the app writes by itself stand at the end.

create function my_customers() returns setof uuid
  language sql stable security definer set search_path = public as $$
    select id from customers where user_id = auth.uid()
  $$;

-- Work is assigned to a login account or to the employee record that belongs to it.
create function my_assignments() returns setof uuid
  language sql stable security definer set search_path = public as $$
    select auth.uid()
    union select id from employees where user_id = auth.uid()
  $$;

create function my_farms() returns setof uuid
  language sql stable security definer set search_path = public as $$
    select id from farms
      where investor_id in (select my_customers())
        or assigned_engineer_id in (select my_assignments())
        or created_by = auth.uid()
    union
    select farm_id from farm_employees where employee_id in (select my_assignments())
  $$;

grant usage on schema public, auth to anon, authenticated, service_role, rest_server;
revoke all on all tables in schema public from anon, authenticated;
grant all on all tables in schema public to service_role, rest_server;
revoke all on subscriptions, support_sessions, booked_writes from rest_server;
grant insert on booked_writes to rest_server;

do $$
declare
  reading record;
  company constant text := 'subscription_id is not distinct from (select my_subscription())';
  farm constant text := '((select sees_all_farms()) or farm_id in (select my_farms()))';
  mine constant text := 'assigned_to in (select my_assignments())';
begin
  for reading in
    select * from (values
      ('branches', '(select is_staff())'),
      ('employees', '(select is_staff())'),
      ('employee_notes', '((select is_manager()) or (select my_role()) = ''field_supervisor''
        or user_id = auth.uid())'),
      ('daily_workers', '(select is_staff())'),
      ('daily_work_logs', '(select is_staff())'),
      ('customers', '((select is_staff()) or user_id = auth.uid())'),
      ('farms', '((select sees_all_farms()) or created_by = auth.uid()
        or id in (select my_farms()))'),
      ('farm_employees', farm),
      ('farm_projects', farm),
      ('farm_phases', farm),
      ('farm_infrastructure', farm),
      ('farm_equipment', format('(%s or assigned_employee_id in (select my_assignments()))', farm)),
      ('daily_records', farm),
      ('project_inventory', farm),
      ('general_tasks',
        format('((select is_manager()) or created_by = auth.uid() or %s)', mine)),
      ('care_programs', farm),
      ('monthly_care_tasks', format('(%s or %s)', farm, mine)),
      ('agricultural_services', format('((select is_manager()) or %s)', mine)),
      ('assets', format('((select sees_all_farms()) or (select my_role()) = ''engineer''
        or %s or (not (select is_staff()) and farm_id in (select my_farms())))', mine)),
      ('contracts', '((select sees_all_farms()) or client_id in (select my_customers()))'),
      ('contract_installments', '((select sees_all_farms())
        or contract_id in (select id from contracts))'),
      ('offers', '((select sees_all_farms()) or client_id in (select my_customers()))'),
      ('sales_opportunities', '(select sees_all_farms())'),
      ('investor_requests', '((select is_manager()) or user_id = auth.uid())'),
      ('audit_logs', '(select is_manager())'),
      ('content_sections', '((select is_manager())
        or visible_roles is null or visible_roles ? (select my_role()))'),
      ('files', '((select sees_all_farms()) or uploaded_by = auth.uid()
        or farm_id in (select my_farms()) or (farm_id is null and (select is_staff())))')
    ) as rights (name, condition)
  loop
    execute format('alter table %I enable row level security', reading.name);
    execute format('create policy may_read on %I for select to authenticated, rest_server
      using (%s and %s)', reading.name, company, reading.condition);
    execute format('create policy adds on %I for insert to rest_server with check (%s)',
      reading.name, company);
    execute format('create policy changes on %I for update to rest_server
      using (%s) with check (%s)', reading.name, company, company);
    execute format('create policy removes on %I for delete to rest_server using (%s)',
      reading.name, company);
  end loop;
end $$;

-- Only the REST paths read these; the app asks a table no more than when a row last changed.
grant select on all tables in schema public to authenticated;
revoke select on subscriptions, support_sessions, booked_writes, settings, files, content_sections,
  employee_notes, farm_phases, farm_infrastructure, app_diagnostic_logs from authenticated;
grant select (id, updated_at) on farm_phases, farm_infrastructure to authenticated;

-- Investors get a farm's figures from the REST paths, which leave out what is not shown to them.
create policy for_staff on farm_projects as restrictive for select to authenticated
  using ((select is_staff()));
create policy for_staff on daily_records as restrictive for select to authenticated
  using ((select is_staff()));

-- The staff know each other; pay and identity numbers are for managers and for the person alone.
create view permanent_employees with (security_barrier) as
  select id, subscription_id, employee_code, full_name,
    case when is_manager() or user_id = auth.uid() then national_id end as national_id,
    phone, email, branch_id, direct_manager_id, role_title, department, join_date, contract_type,
    case when is_manager() or user_id = auth.uid() then salary end as salary,
    id_verified, status, notes, user_id, created_by, created_at, updated_at, archived_at
  from employees
  where subscription_id is not distinct from (select my_subscription()) and (select is_staff());
revoke select on employees from authenticated;
grant select (id, full_name, employee_code, role_title) on employees to authenticated;
grant select on permanent_employees to authenticated, rest_server;

alter table subscriptions enable row level security;
alter table support_sessions enable row level security;
alter table booked_writes enable row level security;
create policy keeps on booked_writes for insert to rest_server with check (account_id = auth.uid());

-- A company that has stored no document of its own uses the operator's.
alter table settings enable row level security;
create policy may_read on settings for select to rest_server
  using (subscription_id is null or subscription_id = (select my_subscription()));
create policy adds on settings for insert to rest_server
  with check (subscription_id is not distinct from (select my_subscription()));
create policy changes on settings for update to rest_server
  using (subscription_id is not distinct from (select my_subscription()));

alter table profiles enable row level security;
create policy may_read on profiles for select to authenticated, rest_server
  using (id = auth.uid() or ((select is_staff())
    and subscription_id is not distinct from (select my_subscription())));
create policy changes_own on profiles for update to authenticated, rest_server
  using (id = auth.uid()) with check (id = auth.uid());
grant update (full_name, updated_at) on profiles to authenticated;

alter table notifications enable row level security;
create policy own on notifications for all to authenticated, rest_server
  using (user_id = auth.uid()) with check (user_id = auth.uid());
create policy notifies on notifications for insert to authenticated, rest_server
  with check ((select is_manager()) and user_id in (select id from profiles));
grant insert, delete on notifications to authenticated;
grant update (read_at, is_read) on notifications to authenticated;

alter table notification_preferences enable row level security;
create policy own on notification_preferences for all to authenticated
  using (user_id = auth.uid()) with check (user_id = auth.uid());
alter table email_preferences enable row level security;
create policy own on email_preferences for all to authenticated
  using (user_id = auth.uid()) with check (user_id = auth.uid());
grant insert, update on notification_preferences, email_preferences to authenticated;

alter table pending_emails enable row level security;
create policy may_read on pending_emails for select to authenticated, rest_server
  using ((select my_role()) = 'super_admin' and (select my_subscription()) is null);
alter table email_logs enable row level security;
create policy may_read on email_logs for select to authenticated, rest_server
  using ((select my_role()) = 'super_admin' and (select my_subscription()) is null);

-- The app reports what went wrong also before anybody has signed in, and what it noted without a
-- connection also after somebody else has: a phone sends its rows in batches, in their order.
alter table app_diagnostic_logs enable row level security;
create policy reports on app_diagnostic_logs for insert to anon, authenticated with check (true);
grant insert on app_diagnostic_logs to anon, authenticated;

create policy answers on investor_requests for update to authenticated
  using ((select is_manager()) and subscription_id is not distinct from (select my_subscription()));
grant update (status, admin_notes) on investor_requests to authenticated;

-- Work planned without a connection arrives here.
create policy plans on monthly_care_tasks for insert to authenticated
  with check ((select is_staff()) and farm_id in (select id from farms)
    and subscription_id is not distinct from (select my_subscription()));
grant insert on monthly_care_tasks to authenticated;
