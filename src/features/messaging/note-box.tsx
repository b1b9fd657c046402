/*
 * Draws a tinted, rounded box with an icon beside its text, both in the colour that the caller
 * picks.
 */
import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { Colors } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { Row } from '@/ui/layout'
import { Text } from '@/ui/text'

type NoteBoxProps = {
  icon: IconName
  /**
   * Also picks the background by adding `Light`, so a new colour needs such an entry in
   * `Colors.light`.
   */
  color: 'primary' | 'success' | 'danger'
  /**
   * Cuts the text after this many lines; without it the text has no limit.
   */
  lines?: number
  children: ReactNode
}

/** A note on what a message will do, or on its result. */
export const NoteBox = ({ icon, color, lines, children }: NoteBoxProps) => (
  <Row style={[styles.box, { backgroundColor: Colors.light[`${color}Light`] }]}>
    <Icon name={icon} size={16} color={color} />
    <Text size={13} color={color} numberOfLines={lines} style={styles.words}>
      {children}
    </Text>
  </Row>
)

const styles = StyleSheet.create({
  box: { paddingHorizontal: 12, paddingVertical: 10, borderRadius: Colors.radius },
  words: { flex: 1 },
})
