/*
 * Draws a card of pressable rows, each with an icon, a label, an optional note and a chevron. The
 * rows come from the caller, who also decides in `onPress` where each leads.
 */
import { Pressable, StyleSheet } from 'react-native'
import { Card } from '../card'
import { Colors, QUIET_INK } from '../colors'
import { Icon, type IconName } from '../icon'
import { IconTile } from '../icon-tile'
import { Column } from '../layout'
import { Text } from '../text'

type LinkRow = {
  icon: IconName
  label: string
  /**
   * Visible below the label. The row's accessibility label holds only `label`, so nothing
   * essential should stand in the note alone.
   */
  note?: string
  color?: string
  onPress: () => void
}

/** A card of rows, each of which is a link. */
export const LinkRows = ({ rows }: { rows: readonly LinkRow[] }) => (
  <Card elevation="none" padding={0}>
    {rows.map(({ icon, label, note, color, onPress }, place) => (
      <Pressable
        key={place}
        accessibilityRole="link"
        accessibilityLabel={label}
        onPress={onPress}
        style={({ pressed }) => [
          styles.row,
          place > 0 && styles.divided,
          pressed && styles.pressed,
        ]}
      >
        <IconTile icon={icon} color={color} />
        <Column grow gap={0}>
          <Text weight="semibold" numberOfLines={1}>
            {label}
          </Text>
          {note ? (
            <Text size={12} color={QUIET_INK}>
              {note}
            </Text>
          ) : null}
        </Column>
        <Icon name="chevron-left" size={18} color="mutedForeground" />
      </Pressable>
    ))}
  </Card>
)

/**
 * `divided` is for rows after the first: three rows get two lines, and none at the card's top
 * edge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56, padding: 12 },
  divided: { borderTopWidth: StyleSheet.hairlineWidth, borderColor: Colors.light.border },
  pressed: { opacity: 0.75 },
})
