import { mayBeKept } from '../offline/keepable'
import {
  endSending,
  isPathWaiting,
  keepWhileSending,
  leaveWaiting,
} from '../offline/mutation-queue'
import type { Write, WriteMethod } from '../offline/queued-mutation'
import { replayMutations } from '../offline/replay'
import { sendWrite } from '../offline/send-write'
import { deviceIsOffline } from './connection'
import { makeOfflineError, mayGoOutLater } from './errors'
import { withLogLines } from './log-lines'
import { oncePerPress } from './once-per-press'
import { currentCaller, resultOf, send } from './request'
import { assertWritable } from './support-token'

const ASSISTANT_MS = 90000

/** The answer to a write that waits on the phone until it can be sent. */
export type QueuedWrite = { _offlineQueued: true }

export const isQueued = (answer: unknown): answer is QueuedWrite =>
  typeof answer === 'object' && answer !== null && '_offlineQueued' in answer

export type WriteOptions = {
  /** False for a write that needs the live answer; it is never sent later. */
  queue?: boolean
  /**
   * Tells apart the writes of a form that saves several rows, which may be equal: the row's number
   * or name. Without it, equal writes made side by side are one repeated press.
   */
  entry?: string | number
  /**
   * For the second of two writes that one press makes: whether the first was booked or waits. It lies
   * on the phone from the press on, so that an app ended in between loses neither.
   */
  onlyIf?: Promise<boolean>
}

type WriteOperation = {
  <T = unknown>(path: string, body: unknown, options: WriteOptions & { queue: false }): Promise<T>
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
export const apiPostAI = <T = unknown>(path: string, question: unknown): Promise<T> =>
  withLogLines('API_POST_AI', path, async () => {
    assertWritable()
    const caller = currentCaller()
    const body = JSON.stringify(question)
    return oncePerPress(`${caller.userId} ${path}`, body, (key) =>
      send({ method: 'POST', path, body, key, caller, timeout: ASSISTANT_MS }).then(resultOf<T>),
    )
  })

async function write(
  method: WriteMethod,
  path: string,
  body: unknown,
  { queue = true, entry = '', onlyIf }: WriteOptions = {},
) {
  assertWritable()
  const { userId: account } = currentCaller()
  const line = `${account} ${path}`
  return oncePerPress(`${line} ${entry}`, `${method} ${JSON.stringify(body)}`, (key) => {
    const write = { method, path, body, key, account }
    // On the phone before anything else, so that it outlives an app that is ended meanwhile.
    const keeping = queue && mayBeKept(body) ? keepWhileSending(write) : null
    return afterEarlierWrites(line, async () => {
      const id = await keeping
      if (onlyIf && !(await onlyIf)) {
        if (id !== null) await endSending(id)
        throw new Error('لم يُرسل، لأن ما قبله لم يُحفظ')
      }
      return id === null ? sendOrFail(write) : sendOrLeaveWaiting({ ...write, id })
    })
  })
}

/** The end of the last write of each line: those of one account to one path. */
const lineEnds = new Map<string, Promise<unknown>>()

function afterEarlierWrites<T>(line: string, send: () => Promise<T>) {
  const answer = (lineEnds.get(line) ?? Promise.resolve()).then(send)
  const forget = () => {
    if (lineEnds.get(line) === end) lineEnds.delete(line)
  }
  const end = answer.then(forget, forget)
  lineEnds.set(line, end)
  return answer
}

/** Sends a write that may not wait, after the older ones that do. */
async function sendOrFail(write: Write) {
  if (await deviceIsOffline()) throw makeOfflineError()
  if (await isPathWaiting(write)) {
    await replayMutations()
    if (await isPathWaiting(write)) {
      throw new Error('لم يصل تغيير سابق إلى الخادم بعد. أعد المحاولة بعد قليل.')
    }
  }
  return sendWrite(write)
}

/** Sends a write that lies on the phone; it stays there when it gets no answer or an older one waits. */
async function sendOrLeaveWaiting(write: Write & { id: number }) {
  if (!(await deviceIsOffline()) && !(await isPathWaiting(write))) {
    try {
      const answer = await sendWrite(write)
      await endSending(write.id)
      return answer
    } catch (error) {
      if (!mayGoOutLater(error)) {
        await endSending(write.id)
        throw error
      }
    }
  }
  await leaveWaiting(write.id, write.path, write.body, write.account!)
  return { _offlineQueued: true } satisfies QueuedWrite
}
