/*
 * Scrolls a tab's content with even gaps, and lets a button take its first tap even while the
 * keyboard is open.
 */
import type { ReactNode } from 'react'
import { ScrollView, StyleSheet } from 'react-native'

/** The scrolling page that most tabs are. */
export function TabPage({ children }: { children: ReactNode }) {
  return (
    <ScrollView contentContainerStyle={styles.page} keyboardShouldPersistTaps="handled">
      {children}
    </ScrollView>
  )
}

const styles = StyleSheet.create({ page: { padding: 16, paddingBottom: 32, gap: 12 } })
