let ending: Promise<unknown> = Promise.resolve()

/** Names work for a session that has to be over before the next one begins. */
export function blockNextSession<T>(work: Promise<T>): Promise<T> {
  ending = Promise.allSettled([ending, work]).then(() => undefined)
  return work
}

/**
 * When nothing is under way any more for the last session: otherwise a new one could be replaced by
 * it, when it is only just being restored, or end with it, when the server is slow to hear of that.
 */
export async function waitForLastSession() {
  for (let seen; seen !== ending;) {
    seen = ending
    await seen
  }
}
