/*
 * Keeps people's conversations with the assistant and answers new questions. A question is handled
 * in two steps: `askModelFirst` gathers the messages in a short transaction of its own and waits
 * for the model outside it, then the chat route stores the question and the reply in the request's
 * transaction. The reply passes between them in the context, so the middleware has to run before
 * the route.
 */
import { Hono, type MiddlewareHandler } from 'hono'
import { HISTORY_LENGTH, MAX_QUESTION_LENGTH } from '../../../src/features/assistant/limits'
import type { Database } from '../../database/open-database'
import { asCaller } from '../request/request-transaction'
import { type ApiContext, type Db, type Env, refuse } from '../request/context'
import { bodyOf } from '../records/records'
import { askModel, type ModelMessage } from './model'
import { describeWork } from './own-work'

const TITLE_LENGTH = 60

/**
 * Runs in both steps, so the two agree on the text. A message that isn't text counts as empty, and
 * the length is measured after trimming.
 */
async function questionOf(context: ApiContext) {
  const { message, conversationId } = await bodyOf(context)
  const text = typeof message === 'string' ? message.trim() : ''
  if (!text || text.length > MAX_QUESTION_LENGTH) refuse(400, 'السؤال فارغ أو أطول من المسموح')
  return { text, conversationId }
}

/** The newest `limit` messages, or all, of one of the caller's conversations; the oldest first. */
async function readMessages(db: Db, conversation: unknown, limit: number | null = null) {
  // Without this check, a conversation that isn't the caller's would look like an empty one.
  await db.requireRow('select from ai_conversations where id = $1', [conversation])
  // Sorted backwards so that the limit keeps the newest messages, then reversed for reading. A
  // null limit means no limit in PostgreSQL.
  const newest = await db.rows<ModelMessage>(
    `select id, role, content, created_at from ai_messages
     where conversation_id = $1 order by place desc limit $2`,
    [conversation, limit],
  )
  return newest.reverse()
}

/** Asks the model before the request's transaction, which would lock the database for everybody. */
export const askModelFirst =
  (database: Database): MiddlewareHandler<Env> =>
  async (context, next) => {
    const messages = await asCaller(database, context, async (): Promise<ModelMessage[]> => {
      const { db, caller } = context.var
      const { text, conversationId } = await questionOf(context)
      // Earlier messages come from the database alone; a history in the body is ignored.
      const earlier = conversationId ? await readMessages(db, conversationId, HISTORY_LENGTH) : []
      return [
        { role: 'system', content: await describeWork(db, caller) },
        ...earlier.map(({ role, content }) => ({ role, content })),
        { role: 'user', content: text },
      ]
    })
    // Anything but a list is a response that already settles the request, so it goes back without
    // asking the model.
    if (!Array.isArray(messages)) return messages
    // If the model fails, this throws and next() is not reached, so the question isn't stored and
    // can be sent again.
    context.set('reply', await askModel(messages))
    return next()
  }

export const assistant = new Hono<Env>()
  .get('/conversations', async (context) =>
    context.json(
      await context.var.db.rows(
        'select id, title, updated_at from ai_conversations order by updated_at desc, id',
      ),
    ),
  )
  .get('/conversations/:id/messages', async (context) =>
    context.json(await readMessages(context.var.db, context.req.param('id'))),
  )
  .post('/chat/sync', async (context) => {
    const { db, reply } = context.var
    const { text, conversationId } = await questionOf(context)
    // Continuing a conversation moves it to the top of the list. A new one takes its title from
    // the question, put on one line and cut to 60 characters.
    const { id } = conversationId
      ? await db.requireRow(
          'update ai_conversations set updated_at = now() where id = $1 returning id',
          [conversationId],
        )
      : await db.requireRow(
          'insert into ai_conversations (title) values (left($1, $2)) returning id',
          [text.replace(/\s+/g, ' '), TITLE_LENGTH],
        )
    // One statement stores both, so there is never a question without its reply.
    await db.rows(
      `insert into ai_messages (conversation_id, role, content)
       values ($1, 'user', $2), ($1, 'assistant', $3)`,
      [id, text, reply],
    )
    return context.json({ reply, conversationId: id })
  })
