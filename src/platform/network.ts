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
export const watchNetwork = (listener: (state: NetworkState) => void): (() => void) =>
  NetInfo.addEventListener((state) => listener(stateOf(state)))
