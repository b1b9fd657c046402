-- Work is assigned to an employee's login account, or to their record while they have none. When their
-- account changes, their work and requests are reassigned: to the next account, else to the record.
create function reassign_work() returns trigger
  language plpgsql security definer set search_path = public as $$
  declare work text;
  begin
    if new.user_id is not distinct from old.user_id then return null; end if;
    -- An archived colleague may still be linked to the account. Their work is not for its next holder.
    update employees set user_id = null where user_id = new.user_id and id <> new.id
      and subscription_id is not distinct from new.subscription_id;
    if tg_op = 'INSERT' then return null; end if;

    foreach work in array array['general_tasks', 'monthly_care_tasks', 'care_program_tasks',
      'agricultural_services', 'contracts']
    loop
      execute format('update %I set assigned_to = $1 where assigned_to in ($2, $3)
        and subscription_id is not distinct from $4', work)
        using coalesce(new.user_id, new.id), old.user_id, new.id, new.subscription_id;
    end loop;
    update employee_notes set employee_id = new.id, user_id = new.user_id
      where (employee_id = new.id or user_id = old.user_id)
        and subscription_id is not distinct from new.subscription_id;
    return null;
  end
$$;
create trigger reassign_work after insert or update of user_id on employees
  for each row execute function reassign_work();
