import { useState } from 'react'
import { RefreshControl } from 'react-native'
import { reloadInView } from '@/lib/records'
import { Colors } from '../colors'

/** The `refreshControl` of a list or page: pulling it down reads all data in view again. */
export function usePullToReload() {
  const [pulled, setPulled] = useState(false)
  const pull = () => {
    setPulled(true)
    void reloadInView().finally(() => setPulled(false))
  }
  return <RefreshControl refreshing={pulled} onRefresh={pull} colors={[Colors.light.primary]} />
}
