/*
 * Holds one network state that a test replaces through `setNetwork`. A watcher hears the current
 * state at once, and each later one until it calls the function it got back.
 */
import type { NetworkState } from '../../../src/platform/network'

export type { NetworkState }

let current: NetworkState = { connected: true, reachable: true }
const listeners = new Set<(state: NetworkState) => void>()

/**
 * Only an explicit false counts as unreachable; any other `reachable` leaves a connected phone
 * online.
 */
export const isOnline = ({ connected, reachable }: NetworkState) => connected && reachable !== false

export const readNetwork = async (): Promise<NetworkState> => current

export function watchNetwork(listener: (state: NetworkState) => void): () => void {
  listeners.add(listener)
  listener(current)
  return () => {
    listeners.delete(listener)
  }
}

/** Puts the phone into or out of reach of the network. */
export function setNetwork(state: NetworkState) {
  current = state
  listeners.forEach((listener) => listener(state))
}
