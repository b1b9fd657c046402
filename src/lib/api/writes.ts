import { mayBeKept } from '../offline/keepable'
import { enqueueMutation, isPathWaiting } from '../offline/mutation-queue'
import type { Operation, WriteMethod } from '../offline/queued-mutation'
import { replayMutations } from '../offline/replay'
import { deviceIsOffline } from './connection'
import { AccountChangedError, isNetworkError, makeOfflineError } from './errors'
import { inTurn } from './in-turn'
import { withLogLines } from './log-lines'
import { type Caller, currentCaller, resultOf, send } from './request'
import { assertWritable } from './support-token'

const WRITE_MS = 20000
const ASSISTANT_MS = 90000

/** The answer to a write that waits on the phone until it can be sent. */
export type QueuedWrite = { _offlineQueued: true }

export const isQueued = (answer: unknown): answer is QueuedWrite =>
  typeof answer === 'object' && answer !== null && '_offlineQueued' in answer

/** `queue: false` is for a write that needs the live answer; it is never sent later. */
export type WriteOptions = { queue?: boolean }

type WriteOperation = {
  <T = unknown>(path: string, body: unknown, options: { queue: false }): Promise<T>
  <T = unknown>(path: string, body?: unknown, options?: WriteOptions): Promise<T | QueuedWrite>
}

const writer = (method: WriteMethod) =>
  ((path, body, options) => write(method, path, body, options)) as WriteOperation

export const apiPatch = writer('PATCH')
export const apiPut = writer('PUT')
export const apiDelete = writer('DELETE')
export const apiPost = ((path, body, options) =>
  withLogLines('API_POST', path, () => write('POST', path, body, options))) as WriteOperation

/** A question to the assistant: slow to answer, and of no use later. */
export const apiPostAI = <T = unknown>(path: string, body: unknown): Promise<T> =>
  withLogLines('API_POST_AI', path, async () => {
    assertWritable()
    const caller = currentCaller()
    return inTurn(lineOf(caller, path), JSON.stringify(body), (key) =>
      sendNow<T>({ method: 'POST', path, body, key, caller }, ASSISTANT_MS),
    )
  })

type Write = { method: WriteMethod; path: string; body: unknown; key: string; caller: Caller }

const lineOf = ({ userId }: Caller, path: string) => `${userId} ${path}`

async function write(
  method: WriteMethod,
  path: string,
  body: unknown,
  { queue = true }: WriteOptions = {},
) {
  assertWritable()
  const caller = currentCaller()
  const mayWait = queue && caller.userId !== null && mayBeKept(body)
  return inTurn(lineOf(caller, path), `${method} ${JSON.stringify(body)}`, (key) =>
    (mayWait ? withOfflineQueue : sendLive)({ method, path, body, key, caller }),
  )
}

async function sendNow<T>({ body, ...rest }: Write, timeout = WRITE_MS): Promise<T> {
  return resultOf(await send({ ...rest, body: JSON.stringify(body), timeout }))
}

const isOlderWaiting = async ({ path, caller }: Write) =>
  caller.userId !== null && (await isPathWaiting(path, caller.userId))

const olderWaits = () => new Error('لم يصل تغيير سابق إلى الخادم بعد. أعد المحاولة بعد قليل.')

/** Sends a write that may not wait, after the older ones that do. */
async function sendLive(write: Write) {
  if (await deviceIsOffline()) throw makeOfflineError()
  if (await isOlderWaiting(write)) {
    await replayMutations()
    if (await isOlderWaiting(write)) throw olderWaits()
  }
  return sendNow(write)
}

/** Sends a write, or keeps it on the phone when it can't reach the server or an older one waits. */
async function withOfflineQueue(write: Write) {
  let obstacle: unknown
  if (await deviceIsOffline()) obstacle = makeOfflineError()
  else if (await isOlderWaiting(write)) obstacle = olderWaits()
  else {
    try {
      return await sendNow(write)
    } catch (error) {
      if (!isNetworkError(error) && !(error instanceof AccountChangedError)) throw error
      obstacle = error
    }
  }
  try {
    await keep(write)
  } catch {
    throw obstacle
  }
  return { _offlineQueued: true } satisfies QueuedWrite
}

const operationOf: Record<WriteMethod, Operation> = {
  POST: 'insert',
  PATCH: 'update',
  PUT: 'update',
  DELETE: 'delete',
}

const keep = ({ method, path, body, key, caller }: Write) =>
  enqueueMutation('__api__', operationOf[method], path, body, {
    apiPath: path,
    method,
    key,
    account: caller.userId,
  })
