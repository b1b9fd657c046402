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

/** Tells a task «ري» from those of other farms by its farm's name, and a litter by its mother's. */
const parentName = ({ farm_name, mother }: Fields) =>
  typeof farm_name === 'string' ? farm_name : isRecord(mother) ? ownName(mother) : undefined

/** A record's name. The record may lie inside the body, as in `{ farm, projects }`. */
export const nameIn = (body: unknown) =>
  isRecord(body)
    ? [body, ...Object.values(body).filter(isRecord)].map(ownName).find(Boolean)
    : undefined

/** All copies of a record in a value, even the partial ones that other records contain. */
function recordsIn(value: unknown, id: string): Fields[] {
  if (typeof value !== 'object' || value === null) return []
  if (isRecord(value) && value.id === id) return [value]
  return Object.values(value).flatMap((part) => recordsIn(part, id))
}

/** The records that name a write: those in its path or, if its body has no name, those that it points to. */
function idsToName(path: string, body: unknown) {
  const inPath = path.split('/').filter((part) => /\d/.test(part))
  if (inPath.length > 0 || !isRecord(body) || nameIn(body)) return inPath
  return Object.entries(body).flatMap(([field, id]) =>
    field.endsWith('_id') && typeof id === 'string' ? id : [],
  )
}

/**
 * The names of the records that a write is about, as far as the phone has copies of them. They are read
 * when a write begins to wait, because when it is refused, its record has often gone from the lists.
 */
export async function readRecordNames(path: string, body: unknown, account: string) {
  const names = new Set<string | undefined>()
  for (const id of idsToName(path, body)) {
    const copies = recordsIn(await readCopiesWith(id, account), id)
    for (const nameOf of [ownName, parentName]) names.add(copies.map(nameOf).find(Boolean))
  }
  return [...names].filter(Boolean).join(' — ') || null
}
