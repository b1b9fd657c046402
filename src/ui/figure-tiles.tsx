/*
 * Draws a wrapping row of small tiles, each with its label above its value and read out as one
 * phrase.
 */
import { StyleSheet, View } from 'react-native'
import { Colors } from './colors'
import { Text } from './text'

/**
 * `label` is also the React key, so it must be unique within one list.
 */
export type Figure = { label: string; value: string | number; color?: string }

/** Figures side by side, as many to a line as there is room for. */
export function FigureTiles({ figures }: { figures: Figure[] }) {
  return (
    <View style={styles.tiles}>
      {figures.map(({ label, value, color }) => (
        <View key={label} accessible accessibilityLabel={`${label}: ${value}`} style={styles.tile}>
          <Text size={12} color="mutedForeground" style={styles.center}>
            {label}
          </Text>
          <Text weight="bold" size={15} color={color} style={styles.center}>
            {value}
          </Text>
        </View>
      ))}
    </View>
  )
}

/**
 * With short labels and a width of 300, three tiles fit (3 × 88 + 2 × 8 = 280); a fourth wraps and
 * grows over its own line.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  tile: {
    flexGrow: 1,
    minWidth: 88,
    gap: 4,
    paddingVertical: 10,
    paddingHorizontal: 6,
    borderRadius: Colors.radius,
    backgroundColor: Colors.light.muted,
  },
  center: { textAlign: 'center' },
})
