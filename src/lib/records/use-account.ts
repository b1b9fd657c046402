import { useSyncExternalStore } from 'react'
import { currentAccount, subscribeToAccount } from '../account'

export const useAccount = () =>
  useSyncExternalStore(subscribeToAccount, currentAccount, currentAccount)
