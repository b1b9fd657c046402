import type { RefusedWrite } from './refused-writes'

export type WriteMethod = 'POST' | 'PATCH' | 'PUT' | 'DELETE'
export type Operation = 'insert' | 'update' | 'delete'
export type SyncStatus = 'pending' | 'failed' | 'synced'

/** A write that waits to be sent, or one that was given up (status "failed"). */
export type QueuedMutation = {
  id: number
  /** "__api__" for a write of the REST client, else the table that it is for. */
  table_name: string
  operation: Operation
  record_id: string
  /** Undefined when the stored text can't be read. */
  payload: unknown
  queued_at: number
  attempts: number
  entity_type: string | null
  linked_farm_id: string | null
  sync_status: SyncStatus
  last_error: string | null
  retry_count: number
  api_path: string | null
  account: string
  method: WriteMethod
  idempotency_key: string
  own_change_at: number | null
}

export type StoredMutation = Omit<QueuedMutation, 'payload' | 'method' | 'sync_status'> & {
  payload: string
  method: WriteMethod | null
  sync_status: SyncStatus | null
}

/** A waiting write as lists and details lay it over what the server last said. */
export type WaitingWrite = {
  id: number
  method: WriteMethod
  path: string
  body: unknown
  queuedAt: number
}

export const methodOf: Record<Operation, WriteMethod> = {
  insert: 'POST',
  update: 'PATCH',
  delete: 'DELETE',
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/** Rows of earlier releases lack what was added since. */
export const readMutation = (row: StoredMutation): QueuedMutation => ({
  ...row,
  payload: parse(row.payload),
  method: row.method ?? methodOf[row.operation],
  sync_status: row.sync_status ?? 'pending',
})

export const toWaitingWrite = (row: QueuedMutation): WaitingWrite => ({
  id: row.id,
  method: row.method,
  path: row.api_path ?? row.record_id,
  body: row.payload,
  queuedAt: row.queued_at,
})

export const toRefusedWrite = (row: QueuedMutation): RefusedWrite => ({
  id: row.id,
  method: row.method,
  path: row.api_path ?? row.record_id,
  body: row.payload,
  error: row.last_error,
})
