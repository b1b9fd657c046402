import { useSyncExternalStore } from 'react'
import { currentAccount, subscribeToAccount } from '../account'
import { getSupportToken } from '../api/support-token'

export const useAccount = () =>
  useSyncExternalStore(subscribeToAccount, currentAccount, currentAccount)

const isViewing = () => getSupportToken() !== null

/** Whether reads go out for a subscriber's account: as it is now, not as the screens last learnt it. */
export const useReadsForSubscriber = () =>
  useSyncExternalStore(subscribeToAccount, isViewing, isViewing)
