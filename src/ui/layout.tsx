import { Children, type ReactNode } from 'react'
import { StyleSheet, View, type ViewProps } from 'react-native'
import { Colors } from './colors'

/** The background of a screen. */
export const Screen = ({ style, ...view }: ViewProps) => (
  <View {...view} style={[styles.screen, style]} />
)

type GroupProps = ViewProps & { gap?: number }

/** Things side by side; with `wrap`, on as many lines as they need. */
export const Row = ({ gap = 8, wrap, style, ...view }: GroupProps & { wrap?: boolean }) => (
  <View {...view} style={[styles.row, wrap && styles.wrap, { gap }, style]} />
)

/** Things one under another; with `grow`, it takes the room that its row has left. */
export const Column = ({ gap = 8, grow, style, ...view }: GroupProps & { grow?: boolean }) => (
  <View {...view} style={[grow && styles.grow, { gap }, style]} />
)

/** Fields that share a line in equal parts; an error under one does not move the other. */
export const SideBySide = ({ children }: { children: ReactNode }) => (
  <View style={styles.sideBySide}>
    {Children.map(children, (child) => child && <View style={styles.grow}>{child}</View>)}
  </View>
)

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.light.background },
  row: { flexDirection: 'row', alignItems: 'center' },
  sideBySide: { flexDirection: 'row', gap: 12 },
  wrap: { flexWrap: 'wrap' },
  grow: { flex: 1 },
})
