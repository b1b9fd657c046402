/** Runs at most `limit` tasks side by side; the others wait for their turn. */
export function createLimiter(limit: number) {
  const waiting: (() => void)[] = []
  let free = limit

  return async function run<T>(task: () => Promise<T>): Promise<T> {
    if (free > 0) free -= 1
    else await new Promise<void>((turn) => waiting.push(turn))
    try {
      return await task()
    } finally {
      const next = waiting.shift()
      if (next) next()
      else free += 1
    }
  }
}
