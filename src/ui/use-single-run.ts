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
