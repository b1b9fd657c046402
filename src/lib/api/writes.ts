import { isQueued, type QueuedAnswer, type WriteMethod } from '../offline/queued-mutation'
import { sendLive, type SendOptions } from '../offline/send-live'
import { withLogLines } from './log-lines'
import { oncePerPress } from './once-per-press'
import { currentCaller, sendChange } from './request'
import { assertWritable } from './support-token'

const ASSISTANT_MS = 90000

export { isQueued, type QueuedAnswer }

export type WriteOptions = SendOptions & {
  /**
   * For a form that saves several rows at once: the number or name of the row. Without it, two equal
   * rows would count as one press that was repeated, and be saved once.
   */
  entry?: string | number
}

type WriteOperation<Body = unknown> = {
  <T = unknown>(path: string, body: Body, options: WriteOptions & { queue: false }): Promise<T>
  <T = unknown>(path: string, body?: Body, options?: WriteOptions): Promise<T | QueuedAnswer>
}

/** Few deletions have a body. Options in its place would be sent as one, so the type refuses them. */
type DeletionBody = (Record<string, unknown> & { [Name in keyof WriteOptions]?: never }) | undefined

const writer = (method: WriteMethod) =>
  ((path, body, options) => write(method, path, body, options)) as WriteOperation

export const apiPatch = writer('PATCH')
export const apiPut = writer('PUT')
export const apiDelete: WriteOperation<DeletionBody> = writer('DELETE')
export const apiPost = ((path, body, options) =>
  withLogLines('API_POST', path, () => write('POST', path, body, options))) as WriteOperation

/** A question to the assistant, with what was said before it. */
type Question = { history?: unknown; [field: string]: unknown }

/**
 * An answer takes long, and is of no use later. In support mode, too, people ask for themselves. A
 * repeated question gets the same key, although `history` contains its first try by then.
 */
export const apiPostAI = <T = unknown>(path: string, question: Question): Promise<T> =>
  withLogLines('API_POST_AI', path, async () => {
    const caller = { ...currentCaller(), asSelf: true }
    const body = JSON.stringify(question)
    const asked = JSON.stringify({ ...question, history: undefined })
    return oncePerPress(`${caller.userId} ${path}`, asked, (key) =>
      sendChange<T>({ method: 'POST', path, body, key, caller, timeout: ASSISTANT_MS }),
    )
  })

async function write(method: WriteMethod, path: string, body: unknown, options: WriteOptions = {}) {
  assertWritable()
  const { userId: account } = currentCaller()
  // Only the newest write to each target is remembered. `follows` is part of the target, because
  // otherwise another write to the same path would make a repeat of this one count as new.
  const target = [account, path, options.entry, options.follows].join(' ')
  return oncePerPress(target, `${method} ${JSON.stringify(body)}`, (key) =>
    sendLive({ method, path, body, key, account, storedIn: options.storedIn }, options),
  )
}
