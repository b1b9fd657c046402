const QUIET_MS = 300

const listeners = new Set<() => void>()
let pending: ReturnType<typeof setTimeout> | undefined

/** Tells listeners that records on the server may have changed: once, after a burst of calls. */
export function emitDataChanged() {
  clearTimeout(pending)
  pending = setTimeout(() => {
    pending = undefined
    for (const listener of [...listeners]) {
      try {
        listener()
      } catch (error) {
        // One screen's fault must not keep the others from reloading.
        console.error(error)
      }
    }
  }, QUIET_MS)
}

/** Returns the listener's removal. */
export function subscribeToDataChanges(listener: () => void) {
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
  }
}
