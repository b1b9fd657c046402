// The app saves and uploads its log a moment after each line. Jest gives a worker less time than
// that to end, so the timers that a test file leaves behind must not keep it alive.

const startTimer = globalThis.setTimeout
const timers: NodeJS.Timeout[] = []
let hasEnded = false

globalThis.setTimeout = Object.assign((...call: Parameters<typeof startTimer>) => {
  const timer = startTimer(...call) as unknown as NodeJS.Timeout
  if (hasEnded) timer.unref()
  else timers.push(timer)
  return timer
}, startTimer)

afterAll(() => {
  hasEnded = true
  // In jsdom a timer is a number, and ends with its window.
  timers.forEach((timer) => timer.unref?.())
})

export {}
