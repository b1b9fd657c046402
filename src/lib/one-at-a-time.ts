/** Runs one load at a time. Whatever asks during a load gets one more load after it. */
export function oneAtATime(load: () => Promise<void>): () => Promise<void> {
  let running: Promise<void> | null = null
  let again = false

  const loads = async () => {
    do {
      again = false
      await load()
    } while (again)
  }

  return () => {
    if (running) again = true
    else {
      running = loads().finally(() => {
        running = null
      })
    }
    return running
  }
}
