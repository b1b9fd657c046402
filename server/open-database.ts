import { readFile } from 'node:fs/promises'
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
  secret: string
}

/**
 * Opens the embedded PostgreSQL, with the hosted project's interfaces on it. An empty one gets the
 * schema and the demonstration data.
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
  const sql: PGlite = connection.driver
  const project = new App({
    connection,
    auth: { enabled: true, jwt_secret: secret, jwt_expiry: 3600 },
    options: { server: { apiKeys: false } },
  })
  const isNew = !(await hasTables(sql))
  if (isNew) {
    await sql.exec(await readSql('roles'))
    await project.ensureSystemSchema()
  }
  await project.init()
  if (isNew) {
    await sql.exec(await readSql('schema'))
    await seed(sql)
  }
  return { sql, project, exclusive: createLock() }
}

async function hasTables(sql: PGlite) {
  const { rows } = await sql.query<{ exists: boolean }>(
    `select to_regclass('public.profiles') is not null as exists`,
  )
  return rows[0]?.exists === true
}

const readSql = (name: string) => readFile(new URL(`./${name}.sql`, import.meta.url), 'utf8')
