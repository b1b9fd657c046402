import { useState, useSyncExternalStore } from 'react'

/** State that lives beside the components which watch it. */
export function createHeldState<S extends object>(initial: S) {
  let state = initial
  const watchers = new Set<() => void>()
  return {
    get: () => state,
    set: (change: Partial<S>) => {
      state = { ...state, ...change }
      for (const redraw of watchers) redraw()
    },
    watch: (redraw: () => void) => {
      watchers.add(redraw)
      return () => {
        watchers.delete(redraw)
      }
    },
    isWatched: () => watchers.size > 0,
  }
}

type HeldState<S extends object> = ReturnType<typeof createHeldState<S>>

/**
 * The holder that belongs to `id`, with its state. Another id gets a new holder, so an answer that
 * still comes for the former one reaches nobody.
 */
export function useHolder<S extends object, H extends { state: HeldState<S> }>(
  id: string,
  make: () => H & { state: HeldState<S> },
): [H, S] {
  const [held, setHeld] = useState(() => ({ id, holder: make() }))
  const current = held.id === id ? held : { id, holder: make() }
  if (current !== held) setHeld(current)
  const { watch, get } = current.holder.state
  return [current.holder, useSyncExternalStore(watch, get, get)]
}
