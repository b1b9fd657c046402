/*
 * Shows a figure as a card with an icon, the value, its label and an optional note. The whole card
 * is one element for screen readers, read as a single phrase. `onPress` switches on three things
 * together: the press itself, the link role and the hint at the bottom.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native'
import { Card } from '../card'
import { colorOf, QUIET_INK } from '../colors'
import { Icon, type IconName } from '../icon'
import { IconTile } from '../icon-tile'
import { Row } from '../layout'
import { Text } from '../text'

type FigureCardProps = {
  icon: IconName
  /**
   * Stays on one line; a long one is drawn smaller instead of wrapping.
   */
  value: string | number
  label: string
  /** A second line under the label. */
  note?: string
  /**
   * Colours the icon, the top edge and the hint, but not the value, which has `valueColor`.
   */
  color?: string
  valueColor?: string
  onPress?: () => void
  style?: StyleProp<ViewStyle>
}

/** One number in large type. With `onPress`, it is a link to what it counts. */
export function FigureCard(props: FigureCardProps) {
  const { icon, value, label, note, color = 'primary', valueColor, onPress, style } = props
  return (
    <Card
      accessible
      accessibilityRole={onPress && 'link'}
      accessibilityLabel={`${label}: ${value}${note ? `، ${note}` : ''}`}
      elevation="none"
      padding={12}
      onPress={onPress}
      style={[styles.card, { borderTopColor: colorOf(color) }, style]}
    >
      <IconTile round icon={icon} color={color} />
      <Text weight="bold" size={20} color={valueColor} numberOfLines={1} adjustsFontSizeToFit>
        {value}
      </Text>
      <Text size={13} color={QUIET_INK} numberOfLines={2}>
        {label}
      </Text>
      {note ? (
        <Text size={12} color={QUIET_INK} numberOfLines={1}>
          {note}
        </Text>
      ) : null}
      {onPress ? (
        <Row gap={2} style={styles.hint}>
          <Text weight="semibold" size={12} color={color}>
            عرض
          </Text>
          <Icon name="chevron-left" size={14} color={color} />
        </Row>
      ) : null}
    </Card>
  )
}

/**
 * The automatic margin pushes the hint to the bottom edge when the card is stretched taller than
 * its content.
 */
const styles = StyleSheet.create({
  card: { gap: 4, borderTopWidth: 4 },
  hint: { marginTop: 'auto' },
})
