import { useRef, useState } from 'react'

/** An action that one press starts once: pressing again while it runs does nothing. */
export function useSingleRun<Args extends unknown[]>(action: (...args: Args) => Promise<unknown>) {
  const busy = useRef(false)
  const [running, setRunning] = useState(false)

  const mark = (state: boolean) => {
    busy.current = state
    setRunning(state)
  }
  const run = async (...args: Args) => {
    if (busy.current) return
    mark(true)
    await action(...args).finally(() => mark(false))
  }
  return { run, running }
}

const DOUBLE_TAP_MS = 600

/**
 * For a step that can't be undone. The next step's button appears under the same finger, so a
 * second tap is ignored for a moment.
 */
export const useSingleStep = <Args extends unknown[]>(take: (...args: Args) => unknown) =>
  useSingleRun((...args: Args) => {
    void take(...args)
    return new Promise((settled) => setTimeout(settled, DOUBLE_TAP_MS))
  })
