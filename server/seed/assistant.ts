/*
 * Stores finished conversations with the assistant whose answers are built from the seeded records
 * themselves. For each one the query runs first, its rows become a bulleted answer, and then the
 * conversation and its two messages are inserted. The farms, tasks and accounts it names must
 * therefore be seeded before. fillConversations adds volume in a single statement, where odd
 * message numbers are the user's and even ones the assistant's.
 */
import type { Transaction } from '@electric-sql/pglite'
import { seedId, insert, time } from './rows'

/** Earlier questions. Each answer lists the rows of its `query`, so that it agrees with the records. */
const conversations = [
  {
    account: 'admin',
    age: 3,
    question: 'ما المزارع التي نديرها في القصيم؟',
    lead: 'المزارع التي تديرها الشركة في منطقة القصيم:',
    query: `select name from farms where region = 'القصيم' and flow_type = 'manage'`,
  },
  {
    account: 'admin',
    age: 0.1,
    question: 'ما هي المهام المتأخرة؟',
    lead: 'هذه المهام العامة تجاوزت موعدها وما زالت مفتوحة:',
    query: `select title as name from general_tasks
      where due_date < current_date and status in ('pending', 'in_progress')`,
  },
  {
    account: 'engineer',
    age: 1,
    question: 'ما المزارع التي أشرف عليها؟',
    lead: 'أنتِ المهندسة المسؤولة عن هذه المزارع:',
    query: `select name from farms where assigned_engineer_id = '${seedId('employee layla')}'`,
  },
]

/**
 * The conversations are handled one after the other, each with its own query and two inserts.
 */
export async function seedConversations(db: Transaction) {
  for (const { account, age, question, lead, query } of conversations) {
    // The filter is appended as text, so each query must already have a where clause, must not end
    // in an order or limit, and must return a column called name. That is why the task title is
    // aliased.
    const { rows } = await db.query<{ name: string }>(
      `${query} and subscription_id is null and archived_at is null order by name`,
    )
    // Without rows the answer is the lead alone.
    const answer = [lead, ...rows.map(({ name }) => `• ${name}`)].join('\n')
    // The id comes from the question, so two conversations must not share the same wording.
    const [conversation_id, created_at] = [seedId(`conversation ${question}`), time(-age)]
    await insert(db, 'ai_conversations', [
      {
        id: conversation_id,
        user_id: seedId(`account ${account}`),
        title: question,
        updated_at: created_at,
      },
    ])
    // Both messages carry the conversation's own time, and the question is listed first.
    await insert(db, 'ai_messages', [
      { conversation_id, role: 'user', content: question, created_at },
      { conversation_id, role: 'assistant', content: answer, created_at },
    ])
  }
}

/** 300 conversations of the administrator, the newest with 1,000 messages. */
export const fillConversations = (db: Transaction) =>
  db.query(
    `with added as (
       insert into ai_conversations (user_id, title, updated_at)
       select $1, 'محادثة ' || n, now() - n * interval '1 hour' from generate_series(1, 300) n
       returning *
     )
     insert into ai_messages (conversation_id, role, content, created_at)
     select id, (array['assistant', 'user'])[n % 2 + 1], 'رسالة ' || n, updated_at
     from added, generate_series(1, case when title = 'محادثة 1' then 1000 else 2 end) n
     order by id, n`,
    [seedId('account admin')],
  )
