import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { KeyboardAwareScrollView } from '@/ui/keyboard'
import { Screen } from '@/ui/layout'
import { ScreenTitle } from '@/ui/screen-title'

/** A screen on which a message is written: the field in hand stays above the keyboard. */
export const ComposePage = ({ title, children }: { title: string; children: ReactNode }) => (
  <Screen>
    <View style={styles.title}>
      <ScreenTitle title={title} />
    </View>
    <KeyboardAwareScrollView
      keyboardShouldPersistTaps="handled"
      bottomOffset={24}
      contentContainerStyle={styles.page}
    >
      {children}
    </KeyboardAwareScrollView>
  </Screen>
)

const styles = StyleSheet.create({
  title: { paddingBottom: 8 },
  page: { padding: 16, paddingTop: 8, paddingBottom: 32, gap: 12 },
})
