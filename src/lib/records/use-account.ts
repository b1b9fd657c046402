import { useSyncExternalStore } from 'react'
import { currentAccount, subscribeToAccount } from '../account'
import { getSupportToken } from '../api/support-token'

export const useAccount = () =>
  useSyncExternalStore(subscribeToAccount, currentAccount, currentAccount)

const isViewing = () => getSupportToken() !== null

/** Whether reads are sent for a subscriber's account right now. `useSupportMode` may follow a moment later. */
export const useReadsForSubscriber = () =>
  useSyncExternalStore(subscribeToAccount, isViewing, isViewing)
