import NetInfo, { type NetInfoState } from '@react-native-community/netinfo'

/** `reachable` is null while the phone does not know yet whether the network leads anywhere. */
export type NetworkState = { connected: boolean; reachable: boolean | null }

const stateOf = (state: NetInfoState): NetworkState => ({
  connected: state.isConnected === true,
  reachable: state.isInternetReachable,
})

export const isOnline = ({ connected, reachable }: NetworkState) => connected && reachable !== false

export const readNetwork = async (): Promise<NetworkState> => stateOf(await NetInfo.fetch())

/** Calls the listener with the present state and after every change; returns its removal. */
export function watchNetwork(listener: (state: NetworkState) => void): () => void {
  let last: NetworkState | undefined
  // The phone also reports what is no change here, such as a stronger signal.
  return NetInfo.addEventListener((report) => {
    const state = stateOf(report)
    if (last?.connected === state.connected && last.reachable === state.reachable) return
    last = state
    listener(state)
  })
}
