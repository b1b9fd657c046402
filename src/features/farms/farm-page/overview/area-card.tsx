/*
 * Shows how the farm's area is divided among types of project, as a coloured bar with a legend. If
 * the projects add up to no area, the farm's own recorded areas are shown as text, and if those
 * are missing too, nothing is. `AreaBar` and `AreaLine` take plain data and know nothing of farms,
 * so they can be used for other splits.
 */
import { StyleSheet, View } from 'react-native'
import type { Farm, FarmProject } from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import { Colors, HUES } from '@/ui/colors'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { splitArea } from './area-split'

/** Rounded, because adding decimals can leave a long tail. */
const dunums = (area: number) => `${Number(area.toFixed(2))} دونم`

export function AreaCard({ farm, projects }: { farm: Farm; projects: FarmProject[] }) {
  const { total, parts } = splitArea(projects)
  if (total <= 0) return <FarmAreas farm={farm} />
  // Parts under 10% get no text in the bar, where it would hardly fit: 10 is labelled, 9 is not.
  // The legend still gives their percentage. Its areas are rounded to two decimals without
  // trailing zeros, so 0.1 + 0.2 reads 0.3 and 12.50 reads 12.5.
  return (
    <TitledCard title="توزيع المساحة حسب نوع المشروع">
      <AreaBar
        segments={parts.map((part) => ({
          ...part,
          textColor: part.percent >= 10 ? HUES.white : null,
        }))}
      />
      <View style={styles.legend}>
        {parts.map(({ label, color, area, percent }) => (
          <AreaLine key={label} color={color} text={`${label} ${dunums(area)} ${percent}%`} />
        ))}
        <Text size={13} weight="semibold">{`الإجمالي: ${dunums(total)}`}</Text>
      </View>
    </TitledCard>
  )
}

/** A part of the area. It shows its percentage only with a `textColor`. */
type Segment = { label: string; color: string; percent: number; textColor: string | null }

/**
 * Hidden from screen readers, so whoever uses the bar should give the same figures as text, as the
 * legend does. Each part grows by its percentage: 60 and 40 share the width 3 to 2.
 */
export const AreaBar = ({ segments }: { segments: Segment[] }) => (
  <View style={styles.bar} aria-hidden importantForAccessibility="no-hide-descendants">
    {segments.map(({ label, color, percent, textColor }) => (
      <View key={label} style={[styles.part, { backgroundColor: color, flexGrow: percent }]}>
        {textColor ? (
          <Text weight="bold" size={11} color={textColor}>
            {percent}%
          </Text>
        ) : null}
      </View>
    ))}
  </View>
)

export const AreaLine = ({ color, text }: { color: string; text: string }) => (
  <View style={styles.entry}>
    <View style={[styles.dot, { backgroundColor: color }]} />
    <Text size={13} style={styles.entryText}>
      {text}
    </Text>
  </View>
)

/**
 * The fallback for projects without areas. Only amounts above 0 are listed, so a total of 12 with
 * nothing cultivated gives a single entry and no separator.
 */
function FarmAreas({ farm }: { farm: Farm }) {
  const total = amountOf(farm.area_total)
  const cultivated = amountOf(farm.area_cultivated)
  const areas = [
    total > 0 ? `إجمالي: ${total} دونم` : null,
    cultivated > 0 ? `مزروع: ${cultivated} دونم` : null,
  ].filter(Boolean)
  if (areas.length === 0) return null
  return (
    <TitledCard title="مساحات المزرعة">
      <Text>{areas.join(' · ')}</Text>
    </TitledCard>
  )
}

/**
 * `flexBasis: 0` in `part` makes the widths follow the percentages alone; otherwise the text
 * inside would add to them. `overflow` clips the parts to the bar's round ends.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    minHeight: 22,
    borderRadius: 11,
    overflow: 'hidden',
    backgroundColor: Colors.light.border,
  },
  part: { flexBasis: 0, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  legend: { gap: 6 },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  entryText: { flex: 1 },
  dot: { width: 10, height: 10, borderRadius: 5 },
})
