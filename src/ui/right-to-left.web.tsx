import type { ReactNode } from 'react'
import { StyleSheet, View, type ViewProps } from 'react-native'

/** Without `dir`, start and end in a style mean left and right in the browser. */
const direction = { dir: 'rtl' } as ViewProps

export const RightToLeft = ({ children }: { children: ReactNode }) => (
  <View {...direction} style={styles.fill}>
    {children}
  </View>
)

const styles = StyleSheet.create({ fill: { flex: 1 } })
