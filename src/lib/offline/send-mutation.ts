import { currentUserId } from '../account'
import { ApiError, isRefusal, isServersFault, NetworkError } from '../api/errors'
import { API_BASE, resultOf, send, toServerTime } from '../api/request'
import { getSupportToken } from '../api/support-token'
import { withTimeout } from '../api/time-limits'
import { extractError } from '../errors'
import { getSupabase } from '../supabase'
import { logSyncConflict } from './conflicts'
import {
  deleteMutation,
  incrementMutationAttempts,
  noteOwnChange,
  readOwnChange,
  updateMutationStatus,
} from './mutation-queue'
import type { QueuedMutation } from './queued-mutation'

const SEND_MS = 20000
const HEALTH_MS = 4000
const MAX_ATTEMPTS = 5
const CONFLICT_MS = 60000

/** Whether the phone may send what this account has queued. */
export const mayReplay = (account: string) => currentUserId() === account && !getSupportToken()

/**
 * Sends one queued write and books the outcome on its row. After "later" nothing more may be sent:
 * a newer change must not reach the server before this one.
 */
export async function sendMutation(row: QueuedMutation): Promise<'sent' | 'refused' | 'later'> {
  if (row.payload === undefined) return giveUp(row, 'Sync error')
  await checkConflict(row)
  if (!mayReplay(row.account)) return 'later'
  try {
    await deliver(row)
  } catch (error) {
    if (isRefusal(error)) return giveUp(row, error.message)
    if (!isServersFault(error) || !(await isServerUp())) return 'later'
    // The server answers others: after some tries it is this write that it can't take.
    await incrementMutationAttempts(row.id)
    if (row.retry_count + 1 < MAX_ATTEMPTS) return 'later'
    return giveUp(row, extractError(error))
  }
  await deleteMutation(row.id)
  if (row.api_path) await noteOwnChange(row.api_path, row.account)
  return 'sent'
}

async function giveUp(row: QueuedMutation, message: string) {
  await updateMutationStatus(row.id, 'failed', message || 'Sync error')
  return 'refused' as const
}

const isServerUp = () =>
  withTimeout(HEALTH_MS, (signal) => fetch(`${API_BASE}/healthz`, { signal })).then(
    (answer) => answer.ok,
    () => false,
  )

async function deliver(row: QueuedMutation) {
  const { api_path: path, method, payload, account } = row
  if (!path) return writeToTable(row)
  const isBare = method === 'DELETE' && JSON.stringify(payload) === '{}'
  const answer = await send({
    method,
    path,
    body: isBare ? undefined : JSON.stringify(payload),
    key: row.idempotency_key,
    caller: { userId: account, supportToken: null },
    timeout: SEND_MS,
  })
  resultOf(answer)
}

async function writeToTable({ table_name, operation, record_id, payload, ...row }: QueuedMutation) {
  const table = getSupabase().from(table_name)
  const { error, status } = await withTimeout(SEND_MS, async (signal) => {
    if (operation === 'delete') return table.delete().eq('id', record_id).abortSignal(signal)
    if (operation === 'update') {
      return table
        .update(payload as object)
        .eq('id', record_id)
        .abortSignal(signal)
    }
    // The key is the new row's id, so that a second arrival changes nothing.
    const newRow = { id: row.idempotency_key, ...(payload as object) }
    return table.upsert(newRow, { ignoreDuplicates: true }).abortSignal(signal)
  })
  if (!error) return
  throw status ? new ApiError(error.message, error.code, status) : new NetworkError(error.message)
}

/** Notes when a queued change to a table's row is about to be laid over somebody else's newer one. */
async function checkConflict(row: QueuedMutation) {
  const { id, table_name, operation, record_id, queued_at } = row
  if (operation !== 'update' || table_name === '__api__') return false
  try {
    const { data } = await withTimeout(SEND_MS, async (signal) =>
      getSupabase()
        .from(table_name)
        .select('updated_at')
        .eq('id', record_id)
        .abortSignal(signal)
        .maybeSingle<{ updated_at: string | null }>(),
    )
    const changedAt = Date.parse(data?.updated_at ?? '')
    const knownAt = toServerTime(Math.max(queued_at, await readOwnChange(id)))
    if (!(changedAt - knownAt > CONFLICT_MS)) return false
    const kind = row.entity_type ?? table_name
    await logSyncConflict(kind, record_id, row.payload, data!.updated_at, queued_at, row.account)
    return true
  } catch {
    return false
  }
}
