import { isRefusal } from './errors'
import { newWriteKey } from './write-key'

/** After this time the same content is taken for a new entry, not for a repeated press. */
const REPEAT_MS = 60 * 60 * 1000

type Turn = { content: string; key: string; at: number; answer?: Promise<unknown> }

/** The newest write of each line, until the server has answered it clearly. */
const newest = new Map<string, Turn>()

/**
 * Runs the writes of one line (those of an account to a path) one after another, each under a key
 * of its own. The same content again is the same write until there was a clear answer: while it
 * runs, it shares the answer; afterwards it repeats the key, so that the server books it once.
 */
export function inTurn<T>(line: string, content: string, send: (key: string) => Promise<T>) {
  const before = newest.get(line)
  const isRepeat = before?.content === content && Date.now() - before.at < REPEAT_MS
  if (isRepeat && before.answer) return before.answer as Promise<T>

  const turn: Turn = { content, key: isRepeat ? before.key : newWriteKey(), at: Date.now() }
  const free = before?.answer?.catch(() => {}) ?? Promise.resolve()
  const answer = free.then(() => send(turn.key))
  turn.answer = answer
  newest.set(line, turn)

  const end = (isClear: boolean) => {
    if (isClear && newest.get(line) === turn) newest.delete(line)
    turn.answer = undefined
  }
  answer.then(
    () => end(true),
    (error) => end(isRefusal(error)),
  )
  return answer
}
