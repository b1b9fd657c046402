import { createHash } from 'node:crypto'
import type { Transaction } from '@electric-sql/pglite'
import { grouped } from '../../src/lib/grouped'

export const COUNTRY = 'المملكة العربية السعودية'

export type Row = Record<string, unknown>

/** The same name always gives the same id, so rows can point to each other by name. */
export function seedId(name: string) {
  const hash = createHash('sha256').update(name).digest('hex')
  return `${hash.slice(0, 8)}-${hash.slice(8, 12)}-4${hash.slice(13, 16)}-a${hash.slice(17, 20)}-${hash.slice(20, 32)}`
}

const DAY = 86_400_000

/** A calendar day, counted from today; the demonstration data never grow old. */
export const day = (fromToday: number) =>
  new Date(Date.now() + fromToday * DAY).toISOString().slice(0, 10)
export const time = (fromToday: number) => new Date(Date.now() + fromToday * DAY).toISOString()
export const month = (fromToday: number) => day(fromToday).slice(0, 7)

/** The rows of a table in text, with a bar between the cells; an empty cell is null. */
export const parseTable = (text: string) =>
  text
    .trim()
    .split('\n')
    .map((line) => line.split('|').map((cell) => cell.trim() || null))

export async function insert(db: Transaction, table: string, rows: Row[]) {
  const groups = grouped(rows, (row) => Object.keys(row).join(', '))
  for (const [columns, group] of groups)
    await db.query(
      `insert into ${table} (${columns})
       select ${columns} from jsonb_populate_recordset(null::${table}, $1)`,
      [JSON.stringify(group)],
    )
}
