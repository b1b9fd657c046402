import { AsyncLocalStorage } from 'node:async_hooks'
import { readFileSync } from 'node:fs'
import { App } from '@supabase/lite'
import { createPgliteConnection, type PGlite } from '@supabase/lite/pglite'

const schema = readFileSync(new URL('./schema.sql', import.meta.url), 'utf8')

export type Database = Awaited<ReturnType<typeof openDatabase>>

/**
 * The hosted project's interfaces and the REST paths share one embedded PostgreSQL, which knows a
 * single session. So that no statement lands in another request's transaction, one request holds
 * the database at a time.
 */
function createLock() {
  const holding = new AsyncLocalStorage<true>()
  let last: Promise<unknown> = Promise.resolve()
  return function exclusive<T>(work: () => Promise<T>): Promise<T> {
    if (holding.getStore()) return work()
    const result = last.then(() => holding.run(true, work))
    last = result.catch(() => undefined)
    return result
  }
}

const roles = `
  create extension if not exists pgcrypto;
  do $$ begin
    create role anon nologin;
    create role authenticated nologin;
    create role service_role nologin bypassrls;
  exception when duplicate_object then null; end $$;`

export async function openDatabase(options: { folder?: string; copy?: Blob; secret: string }) {
  const connection = await createPgliteConnection({
    url: options.folder,
    pgliteOptions: {
      loadDataDir: options.copy,
      // The form that the hosted service gives to times.
      parsers: { 1184: (value: string) => new Date(value).toISOString() },
    },
  })
  const sql: PGlite = connection.driver
  const exclusive = createLock()
  const project = new App({
    connection,
    auth: { enabled: true, jwt_secret: options.secret, jwt_expiry: 3600 },
    options: { server: { apiKeys: false } },
  })
  const { rows } = await sql.query<{ exists: boolean }>(
    `select to_regclass('public.profiles') is not null as exists`,
  )
  const isNew = !rows[0]?.exists
  if (isNew) {
    await sql.exec(roles)
    await project.ensureSystemSchema()
  }
  await project.init()
  if (isNew) await sql.transaction((transaction) => transaction.exec(schema))
  return { sql, project, exclusive, isNew }
}
