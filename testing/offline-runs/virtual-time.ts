type Timer = { id: number; at: number; every?: number; run: () => void }

const real = {
  setTimeout: globalThis.setTimeout,
  clearTimeout: globalThis.clearTimeout,
  setInterval: globalThis.setInterval,
  clearInterval: globalThis.clearInterval,
}
const realNow = Date.now

/**
 * Time that passes only when a test says so, as fast as the machine can: minutes of waiting for
 * time-outs and periods take milliseconds, and timers always run in the same order. It stands still
 * while `isBusy`, such as while another process works, which has real time.
 */
export function startVirtualTime(isBusy = () => false) {
  const timers = new Map<number, Timer>()
  let now = Date.UTC(2026, 0, 1)
  let lastId = 0

  const add = (run: () => void, delay = 0, every?: number) => {
    const id = ++lastId
    timers.set(id, { id, at: now + Math.max(0, delay), every, run })
    return id
  }
  const remove = (id?: number) => void timers.delete(id!)

  Object.assign(globalThis, {
    setTimeout: (run: () => void, delay?: number) => add(run, delay),
    setInterval: (run: () => void, delay = 0) => add(run, delay, delay),
    clearTimeout: remove,
    clearInterval: remove,
  })
  Date.now = () => now

  /** Runs all work that waits for no timer. */
  const settle = async () => {
    do await new Promise((resolve) => setImmediate(resolve))
    while (isBusy())
  }

  const nextBefore = (end: number) => {
    let next: Timer | undefined
    for (const timer of timers.values()) {
      if (timer.at <= end && (!next || timer.at < next.at)) next = timer
    }
    return next
  }

  return {
    async pass(milliseconds: number) {
      const end = now + milliseconds
      await settle()
      for (let timer = nextBefore(end); timer; timer = nextBefore(end)) {
        now = Math.max(now, timer.at)
        if (timer.every) timer.at = now + timer.every
        else timers.delete(timer.id)
        timer.run()
        await settle()
      }
      now = end
    },
    stop() {
      Object.assign(globalThis, real)
      Date.now = realNow
    },
  }
}
