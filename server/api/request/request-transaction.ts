import type { Transaction } from '@electric-sql/pglite'
import type { MiddlewareHandler } from 'hono'
import type { Database } from '../../database/open-database'
import { findCaller } from './callers'
import { type ApiContext, Db, refuse, type Env } from './context'

const isRead = (method: string) => method === 'GET' || method === 'HEAD'

/**
 * Runs each request in one transaction under its caller's rights. The successful answer to a write
 * is stored under the write's key in that same transaction: a repeat gets this answer, and isn't
 * booked again. If the first still runs, the repeat waits, as the database serves one at a time.
 */
export function runOnceInTransaction(database: Database): MiddlewareHandler<Env> {
  return async (context, next) => {
    context.set('afterCommit', [])
    const storedAnswer = await asCaller(database, context, async (transaction, write) => {
      await next()
      if (context.error || !context.res.ok) await transaction.rollback()
      else if (!context.var.isSecret) await storeAnswer(context.var.db, write, context.res.clone())
      return undefined
    })
    if (storedAnswer) return storedAnswer
    if (context.res.ok) for (const work of context.var.afterCommit) await work()
    return undefined
  }
}

/** Runs `work` in a transaction under the caller's rights. A booked write gets its stored answer instead. */
export async function asCaller<T>(
  { sql, exclusive, secret }: Database,
  context: ApiContext,
  work: (transaction: Transaction, write: Write) => Promise<T>,
) {
  const { method, path, raw } = context.req
  // Read first, or a slow upload would hold up the database for everybody.
  if (!isRead(method)) await context.req.text()
  return exclusive(() =>
    sql.transaction(async (transaction) => {
      const db = new Db(transaction)
      const caller = await findCaller(db, raw.headers, secret)
      if (caller.isReadOnly && !isRead(method)) refuse(403, 'وضع الدعم للقراءة فقط')
      const write = {
        account: caller.id,
        key: isRead(method) ? undefined : raw.headers.get('Idempotency-Key'),
        request: `${method} ${path}`,
      }
      const booked = await findBooked(db, write)
      if (booked) return booked

      context.set('db', db)
      context.set('caller', caller)
      await db.actAs(caller.id)
      return work(transaction, write)
    }),
  )
}

type Write = { account: string; key: string | null | undefined; request: string }

async function findBooked(db: Db, { account, key, request }: Write) {
  if (!key) return undefined
  const booked = await db.row<{ request: string; status: number; answer: string }>(
    `select request, status, answer from booked_writes where account_id = $1 and key = $2`,
    [account, key],
  )
  if (!booked) return undefined
  if (booked.request !== request) refuse(422, 'استُخدم هذا المفتاح لطلب آخر')
  return new Response(booked.answer || null, {
    status: booked.status,
    headers: { 'Content-Type': 'application/json' },
  })
}

async function storeAnswer(db: Db, { key, request }: Write, answer: Response) {
  if (!key) return
  await db.rows(
    // An account that has just deleted itself has no profile, and stores nothing.
    `insert into booked_writes (account_id, key, request, status, answer)
     select id, $1, $2, $3, $4 from profiles where id = auth.uid()`,
    [key, request, answer.status, await answer.text()],
  )
}
