import { currentUserId } from '../account'
import { AccountChangedError, ApiError, isRefusal, NetworkError } from '../api/errors'
import { resultOf, send } from '../api/request'
import { withTimeout } from '../api/time-limits'
import { bodyOver, findStaleStep, needsStored } from '../own-changes'
import { getSupabase } from '../supabase'
import type { Write } from './queued-mutation'

/** Where a record can be read: as a REST answer, in one that holds others too, or as a table's row. */
export type StoredIn = { path: string; id?: string } | { table: string; id: string }

type Fields = Record<string, unknown>
type Booking = Pick<Write, 'body' | 'storedIn' | 'account'>

/** A write must not hold up those behind it for long. */
const READ_MS = 10000

/**
 * The body as it goes out: what the person did to lists, records and states is laid over the record
 * as it is stored at this moment. Fails as a missing answer when nobody tells what is stored.
 */
export async function bodyToBook({ body, storedIn, account }: Booking) {
  if (!needsStored(body)) return body
  const stored = storedIn ? await readStored(storedIn, account) : {}
  const objection = findStaleStep(body, stored)
  if (objection) throw new ApiError(objection, 'stale_step', 409)
  return bodyOver<Fields>(body, stored)
}

async function readStored(storedIn: StoredIn, account: string | null): Promise<Fields> {
  try {
    const answer = await ('table' in storedIn
      ? readRow(storedIn.table, storedIn.id)
      : send({
          path: storedIn.path,
          caller: { userId: account, supportToken: null },
          timeout: READ_MS,
        }).then(resultOf))
    if (account !== currentUserId()) throw new AccountChangedError()
    const record = storedIn.id === undefined ? answer : recordIn(answer, storedIn.id)
    return (record ?? {}) as Fields
  } catch (error) {
    // The change itself will be refused as well, and with better words. A refusal without any words
    // may come from something on the way.
    if (isRefusal(error) && !error.message.startsWith('API error')) return {}
    throw error instanceof ApiError ? new NetworkError(error.message) : error
  }
}

const readRow = (table: string, id: string, patience = READ_MS) =>
  withTimeout(patience, async (signal) => {
    const row = getSupabase().from(table).select('*').eq('id', id).abortSignal(signal)
    const { data, error, status } = await row.maybeSingle<Fields>()
    if (error && status) throw new ApiError(error.message, error.code, status)
    if (error) throw new NetworkError(error.message)
    return data
  })

/** Somebody waits for their save meanwhile. */
const SOON_MS = 5000

/** A table's row as it is stored at this moment; null where nobody tells soon. */
export const newestRow = <Row>(table: string, id: string) =>
  readRow(table, id, SOON_MS).catch(() => null) as Promise<Row | null>

/** The record with this id in an answer, which may embed it under a name or list it with others. */
function recordIn(answer: unknown, id: string): Fields | undefined {
  if (typeof answer !== 'object' || answer === null) return undefined
  if ('id' in answer && answer.id === id) return answer as Fields
  for (const part of Object.values(answer)) {
    const found = recordIn(part, id)
    if (found) return found
  }
}
