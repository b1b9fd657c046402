/** Runs one load at a time. A call during a load starts one more after it. */
export function oneAtATime(load: () => Promise<void>): () => Promise<void> {
  let running: Promise<void> | null = null
  let again = false

  const loads = async () => {
    try {
      do {
        again = false
        await load()
      } while (again)
    } finally {
      // No `await` between the last look at `again` and this, or a call in between gets no load.
      running = null
    }
  }

  return () => {
    if (running) again = true
    else running = loads()
    return running
  }
}
