import { isRecord } from '../json'
import { readCopiesWith } from './cache'

const NAME_FIELDS = [
  'name',
  'full_name',
  'title',
  'task_title',
  'subject',
  'label',
  'file_name',
  'client_name',
  'buyer_name',
  'tag',
]

type Fields = Record<string, unknown>

const ownName = (record: Fields) =>
  NAME_FIELDS.map((field) => record[field]).find(
    (value): value is string => typeof value === 'string' && value.trim() !== '',
  )

/** Every farm has a task that is called «ري», and a litter is known by its mother. */
const belongingIn = ({ farm_name, mother }: Fields) =>
  typeof farm_name === 'string' ? farm_name : isRecord(mother) ? ownName(mother) : undefined

/** What people call a record; it may lie inside a body, as in `{ farm, projects }`. */
export const nameIn = (body: unknown) =>
  isRecord(body)
    ? [body, ...Object.values(body).filter(isRecord)].map(ownName).find(Boolean)
    : undefined

/** Every place at which a record stands in a value: in full, or as far as another one embeds it. */
function recordsIn(value: unknown, id: string): Fields[] {
  if (typeof value !== 'object' || value === null) return []
  if (isRecord(value) && value.id === id) return [value]
  return Object.values(value).flatMap((part) => recordsIn(part, id))
}

/** A body without a name, such as a day of work, is known by the records that it points to. */
function idsNamedBy(path: string, body: unknown) {
  const inPath = path.split('/').filter((part) => /\d/.test(part))
  if (inPath.length > 0 || !isRecord(body) || nameIn(body)) return inPath
  return Object.entries(body).flatMap(([field, id]) =>
    field.endsWith('_id') && typeof id === 'string' ? id : [],
  )
}

/**
 * The names of the records that a write is about, as far as the phone has copies of them. They
 * are noted when a write begins to wait: when it is refused, its record has often gone from the lists.
 */
export async function readRecordNames(path: string, body: unknown, account: string) {
  const names = new Set<string | undefined>()
  for (const id of idsNamedBy(path, body)) {
    const copies = recordsIn(await readCopiesWith(id, account), id)
    for (const nameOf of [ownName, belongingIn]) names.add(copies.map(nameOf).find(Boolean))
  }
  return [...names].filter(Boolean).join(' — ') || null
}
