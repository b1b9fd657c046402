/** A state that lives outside the components and is followed with `useSyncExternalStore`. */
export function createState<State extends object>(initial: State) {
  let state = initial
  const listeners = new Set<() => void>()
  return {
    get: () => state,
    change(change: Partial<State>) {
      state = { ...state, ...change }
      listeners.forEach((listener) => listener())
    },
    subscribe(listener: () => void) {
      listeners.add(listener)
      return () => {
        listeners.delete(listener)
      }
    },
  }
}
