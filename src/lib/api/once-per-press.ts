import { isRefusal } from './errors'
import { newWriteKey } from './write-key'

/** After this time the same content is taken for a new entry, not for a repeated press. */
const REPEAT_MS = 60 * 60 * 1000

type Press = { content: string; key: string; at: number; answer?: Promise<unknown> }

/** The newest write to each target, until the server has answered it clearly. */
const newest = new Map<string, Press>()

/**
 * Gives a write its key. Until there was a clear answer, the same content to the same target is the
 * same write: while the first one runs, a second shares its answer; after that it is sent with the
 * same key, so that the server books it once.
 */
export function oncePerPress<T>(
  target: string,
  content: string,
  send: (key: string) => Promise<T>,
) {
  const before = newest.get(target)
  const isRepeat = before?.content === content && Date.now() - before.at < REPEAT_MS
  if (isRepeat && before.answer) return before.answer as Promise<T>

  const key = isRepeat ? before.key : newWriteKey()
  const answer = send(key)
  const press: Press = { content, key, at: Date.now(), answer }
  newest.set(target, press)

  const end = (isClear: boolean) => {
    if (isClear && newest.get(target) === press) newest.delete(target)
    press.answer = undefined
  }
  answer.then(
    () => end(true),
    // The refusal of a repeat does not say what became of the first press.
    (error) => end(isRefusal(error) && !isRepeat),
  )
  return answer
}
