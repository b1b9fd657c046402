/*
 * Lays out a coloured title band with a scrolling form below it; the band stays in place because
 * it is outside the scroll view. Taps are "handled", so a button works at the first tap while the
 * keyboard is open.
 */
import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { Colors } from '@/ui/colors'
import { Heading } from '@/ui/heading'
import { Icon, type IconName } from '@/ui/icon'
import { KeyboardAwareScrollView } from '@/ui/keyboard'
import { Row, Screen } from '@/ui/layout'

type ComposePageProps = { icon: IconName; title: string; children: ReactNode }

/** A screen for writing a message. The field with the focus stays above the keyboard. */
export const ComposePage = ({ icon, title, children }: ComposePageProps) => (
  <Screen>
    <Row gap={10} style={styles.band}>
      <Icon name={icon} color="primaryForeground" />
      <Heading title={title} color="primaryForeground" />
    </Row>
    <KeyboardAwareScrollView
      keyboardShouldPersistTaps="handled"
      bottomOffset={24}
      contentContainerStyle={styles.page}
    >
      {children}
    </KeyboardAwareScrollView>
  </Screen>
)

/**
 * `gap` separates only direct children, so a form that wraps its fields in a column has to set its
 * own.
 */
const styles = StyleSheet.create({
  band: { minHeight: 52, paddingHorizontal: 16, backgroundColor: Colors.light.primary },
  page: { padding: 16, paddingBottom: 32, gap: 12 },
})
