type Listener = (message: string) => void

let current: Listener | null = null

/** One listener at a time; a newer one takes the place of the older. */
export function subscribeToGlobalErrors(listener: Listener) {
  current = listener
  return () => {
    if (current === listener) current = null
  }
}

export const emitGlobalError = (message: string) => current?.(message)
