/*
 * Draws the link-like label that leads onward, plain or as a button of its own. `MoreLabel`
 * handles no press, so what surrounds it must.
 */
import { Pressable, StyleSheet } from 'react-native'
import { Icon } from '@/ui/icon'
import { Row } from '@/ui/layout'
import { Text } from '@/ui/text'

/** For a card or a button that opens another page. */
export const MoreLabel = ({ label }: { label: string }) => (
  <Row gap={2} style={styles.atEnd}>
    <Text size={13} weight="semibold" color="primary">
      {label}
    </Text>
    <Icon name="chevron-left" size={16} color="primary" />
  </Row>
)

/**
 * `hitSlop` extends the touch area by 12 on each side, since the text is small.
 */
export const ShowAll = ({ onPress }: { onPress: () => void }) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel="عرض الكل"
    hitSlop={12}
    onPress={onPress}
  >
    <MoreLabel label="عرض الكل" />
  </Pressable>
)

const styles = StyleSheet.create({ atEnd: { alignSelf: 'flex-end' } })
