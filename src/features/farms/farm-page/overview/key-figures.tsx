/*
 * Shows the number of projects and the farm's total and cultivated areas as a row of tiles. The
 * areas come straight from the farm record and aren't computed from the projects.
 */
import { ScrollView, StyleSheet, View } from 'react-native'
import type { Farm } from '@/features/farm-records'
import { Colors } from '@/ui/colors'
import { Text } from '@/ui/text'

export function KeyFigures({ farm, projectCount }: { farm: Farm; projectCount: number }) {
  // `??` puts a dash only for null or undefined, so a recorded area of 0 shows as 0. The captions
  // also serve as React keys and must differ.
  const figures = [
    { value: projectCount, caption: 'مشروع' },
    { value: farm.area_total ?? '—', caption: 'دونم إجمالي' },
    { value: farm.area_cultivated ?? '—', caption: 'دونم مزروع' },
  ]
  // Each tile is a single accessible element, so a screen reader speaks value and caption
  // together. A long number shrinks to at most 0.7 of its size, from 22 to 15.4, to stay on one
  // line.
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.row}
    >
      {figures.map(({ value, caption }) => (
        <View
          key={caption}
          accessible
          accessibilityLabel={`${value} ${caption}`}
          style={styles.figure}
        >
          <Text
            weight="bold"
            size={22}
            color="primary"
            numberOfLines={1}
            adjustsFontSizeToFit
            minimumFontScale={0.7}
            style={styles.center}
          >
            {value}
          </Text>
          <Text size={12} color="mutedForeground" style={styles.center}>
            {caption}
          </Text>
        </View>
      ))}
    </ScrollView>
  )
}

/**
 * `flexGrow` on the row lets the tiles fill a wide screen. Three tiles of at least 100 with two
 * gaps of 8 need 316; on anything narrower the row scrolls.
 */
const styles = StyleSheet.create({
  row: { flexGrow: 1, gap: 8 },
  figure: {
    flexGrow: 1,
    minWidth: 100,
    padding: 12,
    borderWidth: 1,
    borderColor: Colors.light.border,
    borderRadius: Colors.radius,
    backgroundColor: Colors.light.card,
  },
  center: { textAlign: 'center' },
})
