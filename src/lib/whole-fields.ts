import { currentAccount } from './account'
import { apiPatch, type WriteOptions } from './api'
import { deviceIsOffline } from './api/connection'
import { AccountChangedError } from './api/errors'
import { within } from './api/time-limits'
import { createLanes } from './lanes'
import { getOwnWrites, loadOwnWrites, readWriteClock } from './offline/own-writes'
import { bodyOver, type Changes, isOwnChange } from './own-changes'

/** So long a write that may wait lets its form wait for the stored record. */
const READ_MS = 10000

/** The record as the server has it now; nothing when it is not listed any more. */
type Read<Row> = () => Promise<Row | null | undefined>

const turns = new Map<string, ReturnType<typeof createLanes>>()

/**
 * Changes a record with a field that the server replaces whole (`images`, `extra_data`, `data`), so
 * that what others entered stays: it is read afresh, one save at a time. When it can't be read, a
 * write that may wait gets only the phone's own writes for `stored`; any other fails.
 */
export function patchOverStored<Row>(
  path: string,
  read: Read<Row>,
  bodyOf: (stored: Partial<Row>) => Partial<Row>,
  options: WriteOptions = {},
) {
  const account = currentAccount()
  const pressed = readWriteClock()
  if (!turns.has(path)) turns.set(path, createLanes(1))
  return turns.get(path)!(async () => {
    const began = readWriteClock()
    const stored = await (options.queue === false ? readOrFail(read) : readIfPossible(read))
    const earlier = await bodiesNotBookedAt(await (stored ? began : pressed), path)
    if (account !== currentAccount()) throw new AccountChangedError()
    return apiPatch<Row>(path, bodyOf(Object.assign({}, stored, ...earlier)), options)
  })
}

/** These reach the server before a new write, whether what was read or shown by then holds them or not. */
async function bodiesNotBookedAt(clock: number, path: string) {
  await loadOwnWrites()
  return getOwnWrites()
    .filter((write) => write.path === path && (write.bookedAt ?? Infinity) > clock)
    .map((write) => write.body)
}

/** `apiPatch` for changes that may hold an `ownChange`; only then is the record read first. */
export const patchChanges = <Row>(
  path: string,
  changes: Changes<NoInfer<Row>>,
  read: Read<Row>,
  ...options: [WriteOptions?]
) =>
  Object.values(changes).some(isOwnChange)
    ? patchOverStored(path, read, (stored) => bodyOver(changes, stored), ...options)
    : apiPatch<Row>(path, changes, ...options)

async function readOrFail<Row>(read: Read<Row>) {
  const stored = await read()
  if (!stored) throw new Error('هذا السجل لم يعد موجوداً')
  return stored
}

/** What a read before a write gives in time; null without a connection or an answer. */
export async function readIfPossible<T>(read: () => Promise<T>, milliseconds = READ_MS) {
  if (await deviceIsOffline()) return null
  return within(milliseconds, read(), () => null).catch(() => null)
}
