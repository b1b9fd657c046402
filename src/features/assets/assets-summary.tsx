/*
 * Turns the listed assets into figures and filter chips, both fed by the same count per status. A
 * null list travels through as undefined counts, which the summary shows as a dash and the chips
 * show as a label without a number. The chips keep no state of their own: the caller passes the
 * chosen status in and receives the next one through the callback.
 */
import { ScrollView, StyleSheet, View } from 'react-native'
import { worthOf } from '@/features/equipment'
import { Colors } from '@/ui/colors'
import { CURRENCY_LABEL } from '@/lib/currencies'
import { FilterChips } from '@/ui/lists/filter-chip'
import { formatMoney, formatNumber } from '@/ui/format'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { statusOptions } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { WayBack } from '@/ui/bars/way-back'
import { type Asset, ASSET_STATUS_CONFIG } from './asset'
import { useAssetRights } from './use-asset-rights'

/** `assets` is null until there is a list to count. */
type Counted = { assets: readonly Asset[] | null }

/**
 * Keeps every status of the config, in its order. With three assets, two of them `in_use`, that
 * status gets 2 and the others 0; with null, each count is undefined, and both callers depend on
 * that difference.
 */
const countByStatus = (assets: Counted['assets']) =>
  statusOptions(ASSET_STATUS_CONFIG).map((option) => ({
    ...option,
    count: assets?.filter(({ status }) => status === option.value).length,
  }))

/**
 * Statuses with a figure of their own in the band. The entries must equal the option values of the
 * config, since a value that matches none is silently left out.
 */
const IN_SUMMARY = ['available', 'in_use', 'under_maintenance', 'damaged']

/** The screen's title, with the numbers and the total price of the listed assets. */
export function AssetsSummary({ assets, onAdd }: Counted & { onAdd: () => void }) {
  const { isEmployeeView, canEdit } = useAssetRights()
  // An employee's assets are kept out of the sum, so no price total is built from them.
  const worth = worthOf(isEmployeeView ? [] : (assets ?? []))
  // Only undefined becomes a dash; a true 0 is formatted as a number.
  const figures = [
    { label: 'إجمالي الأصول', count: assets?.length },
    ...countByStatus(assets).filter(({ value }) => IN_SUMMARY.includes(value)),
  ].map(({ label, count }) => ({ label, text: count === undefined ? '—' : formatNumber(count) }))
  // Put in front of the other figures, and only when `worth.count` is above 0.
  const total = { label: 'إجمالي القيمة', text: formatMoney(worth.total, CURRENCY_LABEL) }

  return (
    <View style={styles.band}>
      <Row style={styles.title}>
        <WayBack color="headerForeground" />
        <Column grow>
          <Text weight="bold" size={18} color="headerForeground" accessibilityRole="header">
            {isEmployeeView ? 'معداتي' : 'الأصول والمعدات'}
          </Text>
        </Column>
        {canEdit ? (
          <IconButton
            icon="plus"
            size={24}
            color="headerForeground"
            label="إضافة أصل"
            onPress={onAdd}
          />
        ) : null}
      </Row>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.figures}
      >
        {(worth.count > 0 ? [total, ...figures] : figures).map(({ label, text }, index) => (
          <View
            key={label}
            accessible
            accessibilityLabel={`${label}: ${text}`}
            style={[styles.figure, index > 0 && styles.divided]}
          >
            <Text weight="bold" size={16} color="headerForeground">
              {text}
            </Text>
            <Text size={11} color="headerForeground">
              {label}
            </Text>
          </View>
        ))}
      </ScrollView>
    </View>
  )
}

type StatusFilterProps = Counted & { status: string; onChange: (status: string) => void }

/** Offers the statuses that occur, and always the chosen one, so that it can be switched off. */
export function StatusFilter({ assets, status, onChange }: StatusFilterProps) {
  // Counts of 0 and undefined both drop a status unless it is the chosen one. With three
  // `available` and two `damaged` assets and `in_use` chosen, the chips carry 5, 3, 0 and 2, in
  // the config's order after the first. While the list is null, only "all" and the chosen status
  // remain, without numbers.
  const options = [
    { value: 'all', label: 'الكل', count: assets?.length },
    ...countByStatus(assets).filter(({ value, count }) => count || value === status),
  ].map(({ value, label, count }) => ({
    value,
    label: count === undefined ? label : `${label} (${formatNumber(count)})`,
  }))
  // A tap on the chosen chip reports 'all' instead of the same status again, which is how a filter
  // is switched off.
  return (
    <FilterChips
      options={options}
      value={status}
      onChange={(chosen) => onChange(chosen === status ? 'all' : chosen)}
    />
  )
}

const styles = StyleSheet.create({
  band: { paddingBottom: 8, backgroundColor: Colors.light.headerBackground },
  title: { minHeight: 44, paddingHorizontal: 16 },
  figures: { flexGrow: 1, paddingHorizontal: 4 },
  figure: { flexGrow: 1, alignItems: 'center', paddingHorizontal: 12 },
  divided: { borderStartWidth: StyleSheet.hairlineWidth, borderColor: Colors.light.primaryMid },
})
