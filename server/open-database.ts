import { readdirSync, readFileSync } from 'node:fs'
import { App } from '@supabase/lite'
import { createPgliteConnection, type PGlite } from '@supabase/lite/pglite'
import { createLock } from './lock'
import { seed } from './seed'

export type Database = Awaited<ReturnType<typeof openDatabase>>

type Source = {
  /** Where the data lie; in memory when left out. */
  folder?: string
  /** A saved copy to begin with. */
  copy?: Blob
  /** Signs the sessions. */
  secret: string
}

/**
 * Opens the embedded PostgreSQL, with the hosted project's interfaces on it. An empty one gets its
 * tables and the demonstration data.
 */
export async function openDatabase({ folder, copy, secret }: Source) {
  const connection = await createPgliteConnection({
    url: folder,
    pgliteOptions: {
      loadDataDir: copy,
      parsers: {
        // Numbers and times in the form that the hosted service gives them.
        1700: Number,
        1184: (value: string) => new Date(value).toISOString(),
      },
    },
  })
  // At the first request the package would grant every role everything; the schema grants with care.
  Object.assign(connection, { rlsState: 'active' })
  const sql: PGlite = connection.driver
  const project = new App({
    connection,
    // Accounts are made by the company, nobody signs up.
    auth: { enabled: true, enable_signup: false, jwt_secret: secret, jwt_expiry: 3600 },
    options: { server: { apiKeys: false } },
  })
  const isNew = !(await hasTables(sql))
  if (isNew) {
    const [roles = '', ...tables] = readSchema()
    await sql.exec(roles)
    await project.ensureSystemSchema()
    await sql.transaction(async (transaction) => {
      await transaction.exec(tables.join('\n'))
      await seed(transaction)
    })
  }
  await project.init()
  return { sql, project, secret, exclusive: createLock() }
}

async function hasTables(sql: PGlite) {
  const { rows } = await sql.query<{ exists: boolean }>(
    `select to_regclass('public.profiles') is not null as exists`,
  )
  return rows[0]?.exists === true
}

/** The schema in plain SQL, in the order of its files. */
export function readSchema() {
  const folder = new URL('./schema/', import.meta.url)
  return readdirSync(folder)
    .sort()
    .map((name) => readFileSync(new URL(name, folder), 'utf8'))
}
