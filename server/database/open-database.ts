import { existsSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { App } from '@supabase/lite'
import { createPgliteConnection, type PGlite } from '@supabase/lite/pglite'
import { restoreStackPointer } from './restore-stack-pointer'
import { createLock } from './lock'
import { seed } from '../seed'
import { setDemoPassword } from '../seed/accounts'

// The packages of the database read warnings as texts and crash on an `Error`: each is made a text.
const { emitWarning } = process
process.emitWarning = (warning: string | Error, ...more: unknown[]) =>
  Reflect.apply(emitWarning, process, [String(warning), ...more])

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
  // After a first start that was interrupted, the file `is-whole` is missing: the database is made anew.
  const mark = folder && join(folder, 'is-whole')
  const isNew = !copy && !(mark && existsSync(mark))
  if (folder && isNew) rmSync(folder, { recursive: true, force: true })

  const connection = await createPgliteConnection({
    url: folder,
    pgliteOptions: {
      loadDataDir: copy,
      parsers: {
        // Numbers and times in the form that the hosted service gives them.
        1700: Number,
        1184: readTime,
      },
    },
  })
  // Otherwise the package would grant everything to every role, at the first request.
  Object.assign(connection, { rlsState: 'active' })
  const sql: PGlite = connection.driver
  await sql.waitReady
  restoreStackPointer(sql)
  const supabase = new App({
    connection,
    // The company creates all accounts.
    auth: { enabled: true, enable_signup: false, jwt_secret: secret, jwt_expiry: 3600 },
    options: { server: { apiKeys: false, disableStudio: true } },
  })
  if (isNew) {
    const [roles = '', ...tables] = readSchema()
    await sql.exec(roles)
    await supabase.ensureSystemSchema()
    await sql.transaction(async (transaction) => {
      await transaction.exec(tables.join('\n'))
      await seed(transaction)
    })
    if (mark) writeFileSync(mark, '')
  }
  if (!copy) await setDemoPassword(sql)
  await supabase.init()
  return { sql, supabase, secret, exclusive: createLock() }
}

/** A time that JavaScript can't hold, such as "infinity", stays as it is stored. */
function readTime(value: string) {
  const time = new Date(value)
  return Number.isNaN(time.getTime()) ? value : time.toISOString()
}

/** The schema in plain SQL, in the order of its files. */
export function readSchema() {
  const folder = new URL('../schema/', import.meta.url)
  return readdirSync(folder)
    .sort()
    .map((name) => readFileSync(new URL(name, folder), 'utf8'))
}
