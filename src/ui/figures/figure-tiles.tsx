/*
 * Draws labelled values as tiles in a wrapping row, with an optional icon beside the value.
 * Entries that are `false` are dropped first, so a caller can write `condition && figure` in the
 * list. A single `onPress` serves the whole group and isn't told which tile was pressed.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { Colors, QUIET_INK } from '../colors'
import { Icon, type IconName } from '../icon'
import { Text } from '../text'

/**
 * `label` must be unique in the list, as it is the React key. `color` applies to the value and the
 * icon.
 */
export type Figure = { label: string; value: string | number; color?: string; icon?: IconName }

type FigureTilesProps = {
  /** `false` is left out. */
  figures: readonly (Figure | false)[]
  /** For small counts, which all fit on one line. */
  narrow?: boolean
  /** Called when any of them is pressed. */
  onPress?: () => void
}

/** Figures side by side, as many to a line as there is room for. */
export function FigureTiles({ figures, narrow, onPress }: FigureTilesProps) {
  // Without a handler the tiles are plain views, so that none is announced as a button.
  const Tile = onPress ? Pressable : View
  return (
    <View style={styles.tiles}>
      {figures
        .filter((figure) => figure !== false)
        .map(({ label, value, color, icon }) => (
          <Tile
            key={label}
            {...(onPress && { onPress, accessibilityRole: 'button' })}
            accessible
            accessibilityLabel={`${label}: ${value}`}
            style={[styles.tile, narrow && styles.narrow]}
          >
            <Text size={12} color={QUIET_INK} style={styles.center}>
              {label}
            </Text>
            {icon ? (
              <View style={styles.withIcon}>
                <Icon name={icon} size={13} color={color ?? QUIET_INK} />
                <Text weight="bold" size={15} color={color}>
                  {value}
                </Text>
              </View>
            ) : (
              <Text weight="bold" size={15} color={color} style={styles.center}>
                {value}
              </Text>
            )}
          </Tile>
        ))}
    </View>
  )
}

/**
 * `narrow` overrides `tile`: four tiles in a width of 320 get (320 - 3 × 8) / 4 = 74 each, where
 * the minimum of 88 would make the fourth wrap.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  tile: {
    flexGrow: 1,
    justifyContent: 'space-between',
    minWidth: 88,
    gap: 4,
    paddingVertical: 10,
    paddingHorizontal: 6,
    borderRadius: Colors.radius,
    backgroundColor: Colors.light.muted,
  },
  narrow: { flexBasis: 0, minWidth: 0, gap: 0, paddingVertical: 4 },
  withIcon: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 5 },
  center: { textAlign: 'center' },
})
