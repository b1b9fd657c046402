-- The policies beside each table say which rows a person may read, whether the app asks the table
-- itself or a REST path. Who may write what is checked by the REST paths, and the policies only keep
-- their writes inside the company. A table that the app writes directly has one more policy for that.

-- These functions read tables of later files.
set local check_function_bodies = off;

create function my_customers() returns setof uuid
  language sql stable security definer set search_path = public as $$
    select id from customers where user_id = auth.uid()
  $$;

-- Work is assigned to a login account or to an employee's record. Given the id of either, this returns
-- both. The work of an archived record no longer belongs to its account.
create function ids_of_person(person uuid) returns setof uuid
  language sql stable security definer set search_path = public as $$
    select person
    union select unnest(array[id, user_id]) from employees
      where person in (id, user_id) and user_id is not null and archived_at is null
  $$;
revoke execute on function ids_of_person from public, anon, authenticated;
grant execute on function ids_of_person to rest_server;

create function my_assignments() returns setof uuid
  language sql stable security definer set search_path = public as $$
    select ids_of_person(auth.uid())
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

-- The farms that hide one of these sections from the caller; none if the caller is staff.
create function farms_hiding(sections text[]) returns setof uuid
  language sql stable security definer set search_path = public as $$
    select id from farms
      where my_role() in ('investor', 'client') and exists (
        select from unnest(sections) section where investor_visibility->section = 'false')
  $$;

set local check_function_bodies = on;

-- The activity log: who did what to which record.
create function log_activity() returns trigger
  language plpgsql security definer set search_path = public as $$
  declare
    record constant jsonb := to_jsonb(coalesce(new, old));
    earlier constant jsonb := to_jsonb(old);
    what text := case tg_op when 'INSERT' then 'create' when 'DELETE' then 'delete' else 'update' end;
  begin
    if auth.uid() is null or tg_op = 'UPDATE' and earlier = record then return null; end if;
    -- The company is being deleted, and its log with it.
    if record->>'subscription_id' is not null
      and not exists (select from subscriptions where id = (record->>'subscription_id')::uuid)
    then return null; end if;
    if tg_op = 'UPDATE' and (earlier->'archived_at') is distinct from (record->'archived_at') then
      what := case when record->>'archived_at' is null then 'restore' else 'archive' end;
    end if;
    insert into audit_logs
      (subscription_id, user_id, user_name, action, entity_type, entity_id, entity_label)
    values (
      (record->>'subscription_id')::uuid,
      auth.uid(),
      (select full_name from profiles where id = auth.uid()),
      what,
      -- The table of offers also has the invoices and receipts.
      case tg_argv[0] when 'offer' then record->>'type' else tg_argv[0] end,
      (record->>'id')::uuid,
      coalesce(record->>'name', record->>'full_name', record->>'title', record->>'offer_number',
        record->>'opportunity_code')
    );
    return null;
  end
$$;

-- The condition on a row for a kind of reader. Any other text is such a condition itself.
create function reader_condition(reader text) returns text language sql as $$
  select case reader
    when 'staff' then '(select is_staff())'
    when 'managers' then '(select is_manager())'
    when 'office' then '(select sees_all_farms())'
    when 'farm_people' then '(select sees_all_farms()) or farm_id in (select my_farms())'
    when 'assignee' then 'assigned_to in (select my_assignments())'
    when 'creator' then 'created_by = auth.uid()'
    when 'owner' then 'user_id = auth.uid()'
    else reader
  end
$$;

-- Gives a table with a subscription_id its rights: each row stays within its company.
--   readers      who may read a row; one of them must fit
--   rest_only    the app can't read the table itself, except for the time of a row's last change
--   withheld     columns that only the REST paths read, because they are not for everybody
--   hidden_with  sections of the farm's page: customers don't get the row if the farm hides one
--   logged_as    what the activity log calls such a record; without it, changes are not logged
create procedure protect_company_table(
    name regclass, readers text[], rest_only boolean default false, withheld text[] default '{}',
    hidden_with text[] default '{}', logged_as text default null)
  language plpgsql as $$
  declare
    company constant text := 'subscription_id is not distinct from (select my_subscription())';
    may_read constant text :=
      (select string_agg(reader_condition(reader), ' or ') from unnest(readers) reader);
    is_shown constant text := case when hidden_with = '{}' then 'true'
      else format('(farm_id in (select farms_hiding(%L))) is not true', hidden_with) end;
  begin
    execute format('alter table %s enable row level security', name);
    -- The token of a deactivated or deleted account is valid for up to an hour, so its role is checked.
    execute format('create policy may_read on %s for select to authenticated, rest_server
      using ((select my_role()) is not null and %s and %s and (%s))',
      name, company, is_shown, may_read);
    execute format('create policy adds on %s for insert to rest_server with check (%s)',
      name, company);
    execute format('create policy changes on %s for update to rest_server
      using (%s) with check (%s)', name, company, company);
    execute format('create policy removes on %s for delete to rest_server using (%s)',
      name, company);

    if not rest_only then
      execute format('grant select (%s) on %s to authenticated',
        (select string_agg(quote_ident(attname), ', ') from pg_attribute
          where attrelid = name and attnum > 0 and attname <> all (withheld)), name);
    elsif exists (select from pg_attribute where attrelid = name and attname = 'updated_at') then
      execute format('grant select (id, updated_at) on %s to authenticated', name);
    end if;
    if logged_as is not null then
      execute format('create trigger log_activity after insert or update or delete on %s
        for each row execute function log_activity(%L)', name, logged_as);
    end if;
  end
$$;
