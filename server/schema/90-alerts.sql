-- What a person was notified of. It stays when they delete the notification, because otherwise they
-- would get the same one again.
create table announced (
  user_id uuid not null references profiles on delete cascade,
  type text not null,
  related_id uuid not null,
  due date not null,
  primary key (user_id, type, related_id, due)
);
alter table announced enable row level security;

-- What is due for the signed-in person, read with their own rights. `announce` notifies them once of
-- each record, date and stage.
create function due_notifications() returns table (
    type text, related_id uuid, due date, title text, body text)
  language sql stable as $$
    select 'task_delayed', id, due_date, 'مهمة متأخرة', task.title
      from general_tasks task
      where status in ('pending', 'in_progress') and archived_at is null and due_date < current_date
        and assigned_to in (select my_assignments())
    union all
    select
      case
        when scheduled_date < current_date then 'care_task_delayed'
        when task_type = 'irrigation' then 'irrigation_due'
        when task_type = 'fertilization' then 'fertilization_due'
        when task_type = 'spraying' then 'spraying_due'
        when task_type = 'harvesting' then 'harvest_approaching'
        else 'care_task_approaching'
      end,
      task.id,
      scheduled_date,
      case when scheduled_date < current_date then 'رعاية متأخرة' else 'رعاية مستحقة اليوم' end,
      task.title || ' — ' || farms.name
      from monthly_care_tasks task join farms on farms.id = task.farm_id
      where task.status in ('pending', 'in_progress') and task.archived_at is null
        and scheduled_date <= current_date and assigned_to in (select my_assignments())
    union all
    select
      case
        when end_date = current_date then 'contract_expiring_today'
        when end_date <= current_date + 3 then 'contract_expiring_3days'
        else 'contract_expiring_15days'
      end,
      id, end_date, 'عقد يقترب من الانتهاء', contracts.title || ' — ' || to_char(end_date, 'DD/MM/YYYY')
      from contracts
      where status = 'active' and archived_at is null
        and end_date between current_date and current_date + 15
    union all
    select
      case
        when due_date < current_date then 'installment_overdue'
        when due_date = current_date then 'installment_due_today'
        when due_date <= current_date + 3 then 'installment_due_3days'
        else 'installment_due_reminder'
      end,
      installment.id,
      due_date,
      case when due_date < current_date then 'دفعة متأخرة' else 'دفعة مستحقة' end,
      contracts.title || ' — ' || installment.name || ' — ' || to_char(due_date, 'DD/MM/YYYY')
      from contract_installments installment join contracts on contracts.id = contract_id
      where installment.status in ('pending', 'overdue') and contracts.archived_at is null
        and contracts.status = 'active' and due_date <= current_date + 15
    union all
    select 'asset_maintenance_approaching', id, next_maintenance, 'صيانة وشيكة',
      name || ' — ' || to_char(next_maintenance, 'DD/MM/YYYY')
      from assets
      where archived_at is null and status <> 'retired'
        and next_maintenance between current_date and current_date + 7
        and ((select is_manager()) or assigned_to in (select my_assignments()))
  $$;

-- It runs without policies, so it notifies nobody but the caller.
create function announce(type text, related_id uuid, due date, title text, body text)
  returns void
  language sql security definer set search_path = public as $$
    with news as (
      insert into announced values (auth.uid(), $1, $2, $3) on conflict do nothing returning user_id
    )
    insert into notifications (user_id, type, title, body, related_id, data)
      select user_id, $1, $4, $5, $2, jsonb_build_object('related_id', $2) from news
  $$;

create function persist_scheduled_notifications() returns void language plpgsql as $$
  begin
    perform announce(news.type, news.related_id, news.due, news.title, news.body)
      from due_notifications() news;
  end
$$;

create function evaluate_smart_alerts() returns table (
    alert_type text, severity text, title text, description text, record_id uuid, record_type text)
  language sql stable as $$
    select 'task_overdue', case when priority in ('high', 'critical') then 'high' else 'medium' end,
      'مهمة متأخرة', task.title, id, 'general_tasks'
      from general_tasks task
      where status in ('pending', 'in_progress') and archived_at is null and due_date < current_date
    union all
    select 'care_task_delayed', case when priority = 'high' then 'high' else 'medium' end,
      'رعاية متأخرة', task.title || ' — ' || farms.name, task.id, 'monthly_care_tasks'
      from monthly_care_tasks task join farms on farms.id = task.farm_id
      where task.status in ('pending', 'in_progress') and task.archived_at is null
        and farms.archived_at is null and scheduled_date < current_date
    union all
    select 'contract_expiring', case when end_date <= current_date + 7 then 'high' else 'medium' end,
      'عقد ينتهي قريبًا', contracts.title || ' — ' || to_char(end_date, 'DD/MM/YYYY'), id, 'contracts'
      from contracts
      where status = 'active' and archived_at is null
        and end_date between current_date and current_date + 30
    union all
    select 'asset_maintenance_due', case when next_maintenance < current_date then 'high' else 'low' end,
      'صيانة مستحقة', name || ' — ' || to_char(next_maintenance, 'DD/MM/YYYY'), id, 'assets'
      from assets
      where archived_at is null and status <> 'retired' and next_maintenance <= current_date + 7
    union all
    -- Produce is there to be sold, so only seedlings and supplies can run short.
    select 'low_stock', 'medium', 'نفد المخزون', project.name || ' — ' || farms.name, stock.id,
      'project_inventory'
      from project_inventory stock
      join farm_projects project on project.id = stock.project_id
      join farms on farms.id = stock.farm_id
      where current_stock <= 0 and nursery_item_id is not null and not is_completed
        and project.status <> 'completed' and project.archived_at is null
        and farms.archived_at is null
    union all
    select 'low_stock', 'medium', 'نفد المخزون', item.name || ' — ' || farms.name, item.id,
      'warehouse_items'
      from warehouse_items item join farms on farms.id = item.farm_id
      where quantity <= 0 and farms.archived_at is null
  $$;

revoke execute on function announce(text, uuid, date, text, text) from public;
grant execute on function announce(text, uuid, date, text, text) to authenticated;
