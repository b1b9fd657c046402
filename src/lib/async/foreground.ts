import { currentAppState, watchAppState } from '@/platform/app-state'

/** Calls the listener each time the app comes back to the foreground; returns its removal. */
export function watchForeground(onReturn: () => void) {
  let last = currentAppState()
  return watchAppState((state) => {
    if (state === 'active' && last !== 'active') onReturn()
    last = state
  })
}
