let ending: Promise<unknown> = Promise.resolve()

/** Adds work of the old session that must end before the next sign-in. */
export function finishBeforeNextSession<T>(work: Promise<T>): Promise<T> {
  ending = Promise.allSettled([ending, work]).then(() => undefined)
  return work
}

/**
 * Waits until the old session is over. Otherwise a late restore could replace the new one, or a
 * late sign-out could end it.
 */
export async function waitForLastSession() {
  for (let seen; seen !== ending;) {
    seen = ending
    await seen
  }
}
