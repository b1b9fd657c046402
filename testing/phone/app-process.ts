import { AsyncLocalStorage } from 'node:async_hooks'

type Process = { ended: boolean; timers: Set<ReturnType<typeof setTimeout>> }

const processes = new AsyncLocalStorage<Process>()

export const processHasEnded = () => processes.getStore()?.ended === true

const startTimer = globalThis.setTimeout

globalThis.setTimeout = ((work: () => void, delay?: number) => {
  const process = processes.getStore()
  const timer = startTimer(work, delay)
  if (process?.ended) clearTimeout(timer)
  else process?.timers.add(timer)
  return timer
}) as typeof setTimeout

/**
 * Begins a process of the app, to which everything belongs that runs from here on. The returned function
 * ends it, as the system may at any moment: its timers stop, and its requests get no answers.
 */
export function beginProcess() {
  const process: Process = { ended: false, timers: new Set() }
  processes.enterWith(process)
  return () => {
    process.ended = true
    process.timers.forEach(clearTimeout)
  }
}
