/**
 * Keeps the app's state in memory, active at first. `setAppState` stores the new state before it
 * calls the listeners, so `currentAppState` already agrees with what they are told.
 */
export type AppStateName = 'active' | 'background' | 'inactive'

let current: AppStateName = 'active'
const listeners = new Set<(state: AppStateName) => void>()

export const currentAppState = () => current

export function watchAppState(listener: (state: AppStateName) => void): () => void {
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
  }
}

/** Puts the app into the foreground or the background. */
export function setAppState(state: AppStateName) {
  current = state
  listeners.forEach((listener) => listener(state))
}
