create function set_updated_at() returns trigger language plpgsql as $$
  begin
    new.updated_at := now();
    return new;
  end
$$;

-- Sets every `updated_at` by a trigger, and refuses a table without rights.
do $$
declare stored record;
begin
  for stored in
    select oid, relname as name, relrowsecurity as has_rights from pg_class
      where relnamespace = 'public'::regnamespace and relkind = 'r'
  loop
    if not stored.has_rights then
      raise 'The table % has no rights: call protect_company_table for it.', stored.name;
    end if;
    if exists (select from pg_attribute where attrelid = stored.oid and attname = 'updated_at') then
      execute format('create trigger set_updated_at before update on %I
        for each row execute function set_updated_at()', stored.name);
    end if;
  end loop;
end $$;

drop routine protect_company_table, reader_condition;
