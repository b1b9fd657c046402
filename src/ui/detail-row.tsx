import { Children, type ComponentProps } from 'react'
import { StyleSheet, View } from 'react-native'
import { Colors, QUIET_INK } from './colors'
import { Icon, type IconName } from './icon'
import { Text } from './text'
import { TitledCard } from './titled-card'

/** One fact of a record. Without a value it is left out; 0 is a value. */
export type Detail = {
  icon?: IconName
  label: string
  value: string | number | false | null | undefined
  color?: string
  /** The value is cut off after so many lines. */
  lines?: number
}

const isKnown = ({ value }: Detail) => !!value || value === 0

/** A card with the facts of a record, one to a line. Left out if it would be empty. */
export const DetailCard = ({
  rows,
  children,
  ...card
}: ComponentProps<typeof TitledCard> & { rows: readonly Detail[] }) =>
  rows.some(isKnown) || card.action || Children.toArray(children).length > 0 ? (
    <TitledCard {...card}>
      <DetailRows rows={rows} />
      {children}
    </TitledCard>
  ) : null

export const DetailRows = ({ rows }: { rows: readonly Detail[] }) =>
  rows.map((row) => <DetailRow key={row.label} {...row} />)

export function DetailRow(detail: Detail) {
  const { icon, label, value, color, lines } = detail
  if (!isKnown(detail)) return null
  return (
    <View accessible accessibilityLabel={`${label}: ${value}`} style={styles.row}>
      {icon ? <Icon name={icon} size={16} color="primary" /> : null}
      <Text color={QUIET_INK} style={styles.label}>
        {label}
      </Text>
      <Text weight="semibold" color={color} numberOfLines={lines} style={styles.value}>
        {value}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 6,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: Colors.light.border,
  },
  label: { flex: 1 },
  value: { flexShrink: 1, maxWidth: '62%' },
})
