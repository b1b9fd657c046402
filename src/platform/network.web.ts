/** `reachable` is null while it is not known whether the network leads anywhere. */
export type NetworkState = { connected: boolean; reachable: boolean | null }

const currentState = (): NetworkState => ({ connected: navigator.onLine, reachable: null })

export const isOnline = ({ connected, reachable }: NetworkState) => connected && reachable !== false

export const readNetwork = async (): Promise<NetworkState> => currentState()

/** Calls the listener with the present state and after every change; returns its removal. */
export function watchNetwork(listener: (state: NetworkState) => void): () => void {
  const report = () => listener(currentState())
  window.addEventListener('online', report)
  window.addEventListener('offline', report)
  queueMicrotask(report)
  return () => {
    window.removeEventListener('online', report)
    window.removeEventListener('offline', report)
  }
}
