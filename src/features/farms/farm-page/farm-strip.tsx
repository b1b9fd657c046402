/*
 * Shows a farm's key facts as chips that scroll sideways, with action buttons beside or below
 * them. A fact that is missing gets no chip, so the row holds only what is known. The number of
 * actions sets the layout: a single button shares the line with the chips, while several get a row
 * of their own and may wrap.
 */
import { ScrollView, StyleSheet, View } from 'react-native'
import {
  type Farm,
  FARM_STATUS_LABELS,
  SOIL_TYPE_LABELS,
  WATER_SOURCE_LABELS,
} from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import { labelOf } from '@/lib/labels'
import { Button } from '@/ui/button'
import { Colors } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { Text } from '@/ui/text'

/**
 * The label is also the React key of the button, so labels within one list must differ.
 */
export type QuickAction = { icon: IconName; label: string; onPress: () => void }

type FarmStripProps = { farm: Farm; projectCount: number; actions: QuickAction[] }

/** The farm's main facts, with buttons for the most frequent actions. */
export function FarmStrip({ farm, projectCount, actions }: FarmStripProps) {
  const { status, area_total, water_source, soil_type } = farm
  // The area is tested as a number but printed as stored, so "9.5" shows as it is, and 0 gets no
  // chip. With more than one action, the buttons grow to fill their row.
  return (
    <View style={[styles.strip, actions.length === 1 && styles.inOneLine]}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.facts}
        contentContainerStyle={styles.row}
      >
        {status ? <Chip icon="activity" text={labelOf(FARM_STATUS_LABELS, status)} /> : null}
        {amountOf(area_total) > 0 ? <Chip icon="maximize" text={`${area_total} دونم`} /> : null}
        {water_source ? (
          <Chip icon="droplet" text={labelOf(WATER_SOURCE_LABELS, water_source)} />
        ) : null}
        {soil_type ? <Chip text={`🪨 ${labelOf(SOIL_TYPE_LABELS, soil_type)}`} /> : null}
        {projectCount > 0 ? <Chip icon="grid" text={`${projectCount} مشروع`} /> : null}
      </ScrollView>
      <View style={[styles.row, styles.actions]}>
        {actions.map(({ icon, label, onPress }) => (
          <Button
            key={label}
            size="sm"
            variant="outline"
            label={label}
            icon={<Icon name={icon} size={14} color="primary" />}
            onPress={onPress}
            style={[styles.action, actions.length > 1 && styles.sharing]}
          />
        ))}
      </View>
    </View>
  )
}

/**
 * The icon is optional because the soil chip carries an emoji in its text instead.
 */
function Chip({ icon, text }: { icon?: IconName; text: string }) {
  return (
    <View style={styles.chip}>
      {icon ? <Icon name={icon} size={12} color="primary" /> : null}
      <Text size={12} weight="semibold" color="primary">
        {text}
      </Text>
    </View>
  )
}

/**
 * The facts may shrink, which leaves room for the button when both stand in one line. The chip's
 * radius is far larger than its height, which gives it fully round ends.
 */
const styles = StyleSheet.create({
  inOneLine: { flexDirection: 'row', alignItems: 'center' },
  strip: { gap: 8, paddingVertical: 8, backgroundColor: Colors.light.card },
  facts: { flexShrink: 1 },
  row: { flexDirection: 'row', gap: 6, paddingHorizontal: 12 },
  actions: { flexWrap: 'wrap' },
  action: { gap: 4, paddingHorizontal: 6 },
  sharing: { flexGrow: 1 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderRadius: 999,
    backgroundColor: Colors.light.primaryLight,
  },
})
