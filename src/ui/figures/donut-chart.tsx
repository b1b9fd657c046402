/*
 * Draws shares of a total as a ring, with text in its hole and a legend below. `donutArcs`
 * computes the arcs once per render, and both ring and legend read that list, so a slice without a
 * positive value is in neither. A full circle in the border colour lies beneath: it shows through
 * the gaps, and is all that remains of the ring when there are no arcs.
 */
import { StyleSheet, View } from 'react-native'
import Svg, { Circle, Path } from 'react-native-svg'
import { Colors } from '../colors'
import { donutArcs, type DonutSlice } from './donut-arcs'
import { Text } from '../text'

type DonutChartProps = {
  /**
   * Two may share a label, because arcs and legend entries are keyed by position.
   */
  slices: readonly DonutSlice[]
  size?: number
  /**
   * The stroke's width. By default its middle runs at a radius of 81, so it covers 62 to 100 and
   * just touches the edge without being clipped.
   */
  thickness?: number
  /**
   * Large system fonts enlarge it at most 1.4 times, from 20 to 28, since the hole doesn't grow
   * with them.
   */
  centerLabel?: string
  centerSub?: string
  /**
   * Takes the place of both centre texts when no slice has a value above 0.
   */
  emptyLabel?: string
}

export function DonutChart({
  slices,
  size = 200,
  thickness = 38,
  centerLabel,
  centerSub,
  emptyLabel = 'لا توجد بيانات',
}: DonutChartProps) {
  const arcs = donutArcs(slices, size, thickness)
  // By default the hole is 200 - 76 = 124 wide, and the text gets 116 of it.
  const inside = { maxWidth: size - 2 * thickness - 8 }
  return (
    <View style={styles.chart}>
      <View style={[styles.ring, { width: size, height: size }]}>
        <Svg width={size} height={size} style={StyleSheet.absoluteFill} aria-hidden>
          <Circle
            cx={size / 2}
            cy={size / 2}
            r={(size - thickness) / 2}
            fill="none"
            stroke={Colors.light.border}
            strokeWidth={thickness}
          />
          {arcs.map((arc, index) => (
            <Path
              key={index}
              d={arc.path}
              fill="none"
              stroke={arc.color}
              strokeWidth={thickness}
              strokeLinecap="butt"
            />
          ))}
        </Svg>
        {arcs.length === 0 ? (
          <Text color="mutedForeground" style={[styles.text, inside]}>
            {emptyLabel}
          </Text>
        ) : (
          <>
            {centerLabel ? (
              <Text
                weight="bold"
                size={20}
                maxFontSizeMultiplier={1.4}
                style={[styles.text, inside]}
              >
                {centerLabel}
              </Text>
            ) : null}
            {centerSub ? (
              <Text
                size={12}
                color="mutedForeground"
                maxFontSizeMultiplier={1.4}
                style={[styles.text, inside]}
              >
                {centerSub}
              </Text>
            ) : null}
          </>
        )}
      </View>
      {arcs.length > 0 ? (
        <View style={styles.legend}>
          {arcs.map((arc, index) => (
            <View key={index} accessible style={styles.entry}>
              <View style={[styles.dot, { backgroundColor: arc.color }]} />
              <Text size={13} style={styles.label}>
                {arc.label}
              </Text>
              <Text size={13} weight="semibold">
                {`${arc.percent}%`}
              </Text>
            </View>
          ))}
        </View>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  chart: { alignItems: 'center', gap: 14 },
  ring: { alignItems: 'center', justifyContent: 'center' },
  text: { textAlign: 'center' },
  legend: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    columnGap: 16,
    rowGap: 6,
  },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 6, maxWidth: '100%' },
  dot: { width: 10, height: 10, borderRadius: 5 },
  label: { flexShrink: 1 },
})
