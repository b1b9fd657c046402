import type { PGlite } from '@supabase/lite/pglite'
import { createAccounts } from './accounts'

export async function seed(sql: PGlite) {
  await createAccounts(sql)
}
