import type { ReactNode } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { usePullToReload } from '../lists/use-pull-to-reload'

/** The scrolling page of most tabs. With `reloads`, pulling it down reads its data again. */
export function TabPage({ reloads, children }: { reloads?: boolean; children: ReactNode }) {
  const pullToReload = usePullToReload()
  return (
    <ScrollView
      contentContainerStyle={styles.page}
      keyboardShouldPersistTaps="handled"
      refreshControl={reloads ? pullToReload : undefined}
    >
      {children}
    </ScrollView>
  )
}

const styles = StyleSheet.create({ page: { padding: 16, paddingBottom: 32, gap: 12 } })
