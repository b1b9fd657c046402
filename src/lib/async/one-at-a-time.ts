/** Runs one load at a time. Whatever asks during a load gets one more load after it. */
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
      // In the same step as the last look at `again`, or somebody asking in between would go unheard.
      running = null
    }
  }

  return () => {
    if (running) again = true
    else running = loads()
    return running
  }
}
