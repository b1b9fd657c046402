import type { ComponentProps } from 'react'
import { StyleSheet, View } from 'react-native'
import { Colors } from './colors'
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

/** A card with the facts of a record, one to a line. */
export const DetailCard = ({
  rows,
  children,
  ...card
}: ComponentProps<typeof TitledCard> & { rows: readonly Detail[] }) => (
  <TitledCard {...card}>
    <DetailRows rows={rows} />
    {children}
  </TitledCard>
)

export const DetailRows = ({ rows }: { rows: readonly Detail[] }) =>
  rows.map((row) => <DetailRow key={row.label} {...row} />)

export function DetailRow({ icon, label, value, color, lines }: Detail) {
  if (!value && value !== 0) return null
  return (
    <View accessible accessibilityLabel={`${label}: ${value}`} style={styles.row}>
      {icon ? <Icon name={icon} size={16} color="primary" /> : null}
      <Text color="mutedForeground" style={styles.label}>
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
