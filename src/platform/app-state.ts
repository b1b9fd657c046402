/*
 * Tells whether the app is active, in the background or inactive, now and on each change.
 */
import { AppState } from 'react-native'

type AppStateName = 'active' | 'background' | 'inactive'

/**
 * Null and any unlisted state count as active, so "unknown" gives "active".
 */
const nameOf = (state: string | null): AppStateName =>
  state === 'background' || state === 'inactive' ? state : 'active'

export const currentAppState = (): AppStateName => nameOf(AppState.currentState)

/** Calls the listener on every change; returns its removal. */
export function watchAppState(listener: (state: AppStateName) => void): () => void {
  const subscription = AppState.addEventListener('change', (state) => listener(nameOf(state)))
  return () => subscription.remove()
}
