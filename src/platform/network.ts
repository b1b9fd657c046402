import NetInfo, { type NetInfoState } from '@react-native-community/netinfo'

/** `reachable` is null while the phone does not know yet whether the network leads anywhere. */
export type NetworkState = { connected: boolean; reachable: boolean | null }

const stateOf = (state: NetInfoState): NetworkState => ({
  connected: state.isConnected === true,
  reachable: state.isInternetReachable,
})

export const isOnline = ({ connected, reachable }: NetworkState) => connected && reachable !== false

export const readNetwork = async (): Promise<NetworkState> => stateOf(await NetInfo.fetch())

/** Tells the listener the present state and every change; returns its removal. */
export function watchNetwork(listener: (state: NetworkState) => void): () => void {
  let told: NetworkState | undefined
  // The phone also reports what is no change here, such as a stronger signal.
  return NetInfo.addEventListener((report) => {
    const state = stateOf(report)
    if (told?.connected === state.connected && told.reachable === state.reachable) return
    told = state
    listener(state)
  })
}
