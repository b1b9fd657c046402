create table investor_requests (
  id uuid primary key default gen_random_uuid(),
  subscription_id uuid default my_subscription() references subscriptions on delete cascade,
  user_id uuid references profiles on delete set null,
  customer_id uuid references customers on delete set null,
  farm_id uuid references farms on delete set null,
  request_type text not null,
  notes text not null,
  preferred_date date,
  attachment_url text,
  status text not null default 'new',
  admin_notes text,
  created_at timestamptz not null default now()
);
call protect_company_table('investor_requests', readers => '{managers, owner}');
create policy answers on investor_requests for update to authenticated
  using ((select is_manager()) and subscription_id is not distinct from (select my_subscription()));
grant update (status, admin_notes) on investor_requests to authenticated;

-- A customer's requests are reassigned to their next login account.
create function reassign_requests() returns trigger
  language plpgsql security definer set search_path = public as $$
  begin
    update investor_requests set user_id = new.user_id where customer_id = new.id;
    return null;
  end
$$;
create trigger reassign_requests after update of user_id on customers
  for each row when (old.user_id is distinct from new.user_id)
  execute function reassign_requests();
