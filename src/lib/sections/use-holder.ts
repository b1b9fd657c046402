import { useState, useSyncExternalStore } from 'react'
import type { heldState } from '../held-state'

type Holder<S extends object> = { state: ReturnType<typeof heldState<S>> }

/**
 * The holder that belongs to `id`, with its state. Another id gets a new holder, so an answer that
 * still comes for the former one reaches nobody.
 */
export function useHolder<S extends object, H>(id: string, make: () => H & Holder<S>): [H, S] {
  const [held, setHeld] = useState(() => ({ id, holder: make() }))
  const current = held.id === id ? held : { id, holder: make() }
  if (current !== held) setHeld(current)
  const { subscribe, get } = current.holder.state
  return [current.holder, useSyncExternalStore(subscribe, get, get)]
}
