import { isRecord, parseJson } from '../json'
import { applyChanges, isOnlyWhile, replacesField, stepsIn, withoutStep } from '../own-changes'
import { nameIn } from './record-names'
import type { StoredIn } from './stored-record'

export type WriteMethod = 'POST' | 'PATCH' | 'PUT' | 'DELETE'
export type Operation = 'insert' | 'update' | 'delete'
/**
 * A "pending" write is sent until the server has answered: then it is "synced", and stays for the
 * screens, or "failed", and is listed for its author. A "live" one is never sent later: its row only
 * keeps its place in the order while its caller waits.
 */
export type SyncStatus = 'live' | 'pending' | 'failed' | 'synced'

/** A write to the REST server; `id` is its row. */
export type Write = {
  id: number
  method: WriteMethod
  path: string
  body: unknown
  key: string
  account: string | null
  /** Where the record is read before each sending, if the body `needsStored` or could create it twice. */
  storedIn?: StoredIn
  /** The row of the write without which this one must not be sent. */
  follows?: number
}

/** A write's row on the phone, whatever its status. */
export type QueuedMutation = {
  id: number
  /** "__api__" for a write of the REST client, else the table that it is for. */
  table_name: string
  operation: Operation
  record_id: string
  /** Undefined when the stored text can't be read. */
  payload: unknown
  queued_at: number
  /** The sendings that may have reached the server. */
  attempts: number
  entity_type: string | null
  linked_farm_id: string | null
  sync_status: SyncStatus
  last_error: string | null
  /** The failures that count towards giving it up. */
  retry_count: number
  api_path: string | null
  account: string
  method: WriteMethod
  idempotency_key: string
  /** When this phone last wrote the record in its table, or checked it for a conflict. */
  own_change_at: number | null
  /** When the last failure was counted. */
  failed_at: number | null
  /** The fields that newer writes of this phone have changed on the server, one to a line. */
  replaced_fields: string
  record_name: string | null
  /** This and the next are ticks of the write clock. */
  sent_at: number | null
  booked_at: number | null
  /** This and the next two are JSON texts. */
  answer: string | null
  about: string | null
  entered: string | null
  may_be_booked: number
  /** JSON text. */
  stored_in: string | null
  follows: number | null
  /** It was refused because its step came too late. */
  is_step_stale: number
}

export type StoredMutation = Omit<QueuedMutation, 'payload' | 'method' | 'sync_status'> & {
  payload: string
  method: WriteMethod | null
  sync_status: SyncStatus | null
}

/** A write as somebody entered it, whether it waits or is booked. */
export type EnteredWrite = {
  id: number
  method: WriteMethod
  path: string
  body: unknown
  queuedAt: number
  /** What its caller noted for the screens. */
  about?: unknown
  follows?: number
}

/** What a form says of one of its fields: the label, and what was typed or chosen. */
export type EnteredLine = { field: string; label: string; text: string }

/** What a form needs to open a refused write again. */
export type RefusedWrite = {
  id: number
  method: string
  path: string
  body: unknown
  /** What its caller noted for the screens. */
  about?: unknown
  /** Why it was given up, mostly in the server's words; null if that is unknown. */
  error: string | null
}

/** What the list of refused writes shows for each one. */
export type DescribedWrite = RefusedWrite & {
  queuedAt: number
  /** The values that its steps were to set, such as «مكتمل». */
  steps: string[]
  /** What was entered in its form; empty for a write without a form. */
  entered: EnteredLine[]
  /** The names of the records that it is about, as they were when it began to wait. */
  recordName: string | null
  /** The fields to which this phone has given newer values since. */
  replacedFields: string[]
  /** A sending of it got no clear answer: sending it again may book it twice. */
  mayBeBooked?: boolean
  canSendAgain: boolean
  /** Its step was refused, but other fields can be saved without it. */
  canSendWithoutStep: boolean
}

/** `followers` are the writes of the same press that were given up with it. */
export type ListedWrite = DescribedWrite & { followers: DescribedWrite[] }

/** The answer to a write that waits on the phone until it can be sent; `row` is for `noteEntered` alone. */
export type QueuedAnswer = { _offlineQueued: true; readonly row?: number }

/** `row` is not enumerable: whatever goes through the answer's fields finds nothing but the marker. */
export const queuedAs = (row: number): QueuedAnswer =>
  Object.defineProperty({ _offlineQueued: true as const }, 'row', { value: row })

export const isQueued = (answer: unknown): answer is QueuedAnswer =>
  typeof answer === 'object' && answer !== null && '_offlineQueued' in answer

export const methodOf: Record<Operation, WriteMethod> = {
  insert: 'POST',
  update: 'PATCH',
  delete: 'DELETE',
}

export const operationOf: Record<WriteMethod, Operation> = {
  POST: 'insert',
  PATCH: 'update',
  PUT: 'update',
  DELETE: 'delete',
}

/** The fields of an existing record whose values a write replaces. */
export const changedFields = (method: WriteMethod, body: unknown) =>
  operationOf[method] === 'update' && isRecord(body)
    ? Object.keys(body).filter((field) => replacesField(body[field]))
    : []

function replacedFields({ method, payload, replaced_fields }: QueuedMutation) {
  const replaced = replaced_fields.split('\n')
  return changedFields(method, payload).filter((field) => replaced.includes(field))
}

/**
 * A write's body without what newer writes of this phone have replaced; undefined when nothing is
 * left to send. A PUT replaces a whole document, so no part of it can be sent alone.
 */
export function bodyToSend(row: QueuedMutation): unknown {
  const replaced = replacedFields(row)
  if (!replaced.length) return row.payload
  const left = Object.entries(row.payload as object).filter(([field]) => !replaced.includes(field))
  const hasChange = left.some(([, change]) => !isOnlyWhile(change))
  return row.method === 'PATCH' && hasChange ? Object.fromEntries(left) : undefined
}

/** Rows of earlier releases have no values in the newer columns. */
export const readMutation = (row: StoredMutation): QueuedMutation => ({
  ...row,
  payload: parseJson(row.payload),
  method: row.method ?? methodOf[row.operation],
  sync_status: row.sync_status ?? 'pending',
})

export const toEnteredWrite = (row: QueuedMutation): EnteredWrite => ({
  id: row.id,
  method: row.method,
  path: row.api_path ?? row.record_id,
  body: bodyToSend(row) ?? {},
  queuedAt: row.queued_at,
  about: row.about === null ? undefined : parseJson(row.about),
  follows: row.follows ?? undefined,
})

const describeWrite = (row: QueuedMutation): DescribedWrite => ({
  ...toEnteredWrite(row),
  path: row.api_path ?? `/${row.table_name}/${row.record_id}`,
  body: isRecord(row.payload) ? applyChanges(row.payload) : row.payload,
  steps: isRecord(row.payload) ? stepsIn(row.payload) : [],
  error: row.last_error,
  entered: (parseJson(row.entered ?? '[]') ?? []) as EnteredLine[],
  recordName: row.record_name ?? nameIn(toEnteredWrite(row).about) ?? null,
  replacedFields: replacedFields(row),
  mayBeBooked: row.may_be_booked === 1,
  canSendAgain: bodyToSend(row) !== undefined,
  canSendWithoutStep: row.is_step_stale === 1 && withoutStep(bodyToSend(row)) !== undefined,
})

/** Each press is listed once, under its first write. */
export const toRefusedWrites = (rows: QueuedMutation[]): ListedWrite[] =>
  rows
    .filter(({ follows }) => !rows.some(({ id }) => id === follows))
    .map((row) => ({
      ...describeWrite(row),
      followers: rows.filter(({ follows }) => follows === row.id).map(describeWrite),
    }))
