type Listener = (message: string) => void

let current: Listener | null = null

/** There is one listener at a time: a newer one replaces the older. */
export function subscribeToGlobalErrors(listener: Listener) {
  current = listener
  return () => {
    if (current === listener) current = null
  }
}

export const emitGlobalError = (message: string) => current?.(message)
