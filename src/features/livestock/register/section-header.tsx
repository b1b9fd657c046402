/*
 * Draws a section's title, marked as a header for screen readers, with a line after it.
 */
import { StyleSheet, View } from 'react-native'
import { Colors, HUES } from '@/ui/colors'
import { Row } from '@/ui/layout'
import { Text } from '@/ui/text'

/** The heading of a section in a form. */
export const SectionHeader = ({ title, color = HUES.blue }: { title: string; color?: string }) => (
  <Row>
    <Text weight="bold" color={color} accessibilityRole="header">
      {title}
    </Text>
    <View style={styles.rule} />
  </Row>
)

/**
 * `flex: 1` stretches the line over the width that the title leaves.
 */
const styles = StyleSheet.create({
  rule: { flex: 1, height: 1, backgroundColor: Colors.light.border },
})
