create table ai_conversations (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null default auth.uid() references profiles on delete cascade,
  title text not null,
  updated_at timestamptz not null default now()
);
create index on ai_conversations (user_id);
alter table ai_conversations enable row level security;
create policy own on ai_conversations for all to rest_server using (user_id = auth.uid());

create table ai_messages (
  id uuid primary key default gen_random_uuid(),
  conversation_id uuid not null references ai_conversations on delete cascade,
  -- Gives the order, because a question and its answer are stored at the same instant.
  place bigint generated always as identity,
  role text not null check (role in ('user', 'assistant')),
  content text not null,
  created_at timestamptz not null default now()
);
create index on ai_messages (conversation_id, place);
alter table ai_messages enable row level security;
create policy own on ai_messages for all to rest_server
  using (conversation_id in (select id from ai_conversations));
