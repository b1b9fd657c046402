/*
 * Lists a farm's equipment in a card with the total of the known prices, and opens a piece in the
 * detail sheet. The rows come from useFarmEquipment and go both to the list and to the sheet, so
 * the two show the same data. A press on a row only stores its id, from which the sheet finds the
 * piece.
 */
import { useState } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { isOnServer, type Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { HUES } from '@/ui/colors'
import { getCurrencySymbol } from '@/lib/currencies'
import { DetailRow } from '@/ui/detail-row'
import { ErrorState } from '@/ui/states/error-state'
import { formatMoney } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Column } from '@/ui/layout'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { Facts, WaitingBadge } from '@/ui/record-card'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { EquipmentDetailModal, type EquipmentFarm } from './equipment-sheet'
import { EQUIPMENT_STATUS_COLORS, getStatusConfig } from './equipment-words'
import { type FarmEquipment, hasPrice, personOf, useFarmEquipment, worthOf } from './farm-equipment'

/** A farm's equipment and its total price; nothing for a farm without equipment. */
export function FarmEquipmentSection(farm: EquipmentFarm) {
  const { rows, loading, error, refresh } = useFarmEquipment(farm.farmId)
  // The id is kept instead of the row, so the open sheet follows the rows when they are read
  // again.
  const [openId, setOpenId] = useState<string | null>(null)

  // An error is shown ahead of the spinner, and either one replaces the whole list, even if rows
  // are already there.
  if (loading || error) {
    return (
      <TitledCard icon="tool" title="معدات المزرعة">
        {error ? (
          <ErrorState description={error} onRetry={refresh} />
        ) : (
          <LoadingSpinner size="small" fullScreen={false} />
        )}
      </TitledCard>
    )
  }
  if (rows.length === 0) return null

  const symbol = getCurrencySymbol(farm.currency)
  // The count is of the pieces with a price, so it can be lower than the number in the title.
  // Prices of null, 98000.50 and 0 give a count of 2. With a count of 0 the value becomes false,
  // so that no total of zero is shown.
  const { count, total } = worthOf(rows)
  return (
    <TitledCard icon="tool" title={`معدات المزرعة (${rows.length})`}>
      <DetailRow
        label={`مجموع قيمة المعدات (${count})`}
        value={count > 0 && formatMoney(total, symbol)}
      />
      {rows.map((item) => (
        <EquipmentRow
          key={item.id}
          item={item}
          price={hasPrice(item) ? formatMoney(item.price, symbol) : null}
          onPress={() => setOpenId(item.id)}
        />
      ))}
      <EquipmentDetailModal {...farm} rows={rows} openId={openId} onClose={() => setOpenId(null)} />
    </TitledCard>
  )
}

/**
 * The price arrives formatted, and is null for a piece without one.
 */
type EquipmentRowProps = { item: Waiting<FarmEquipment>; price: string | null; onPress: () => void }

/**
 * The whole row is one button with a single spoken label made of the parts that exist: a pump with
 * the status 'lost', the person 'سالم' and no price reads 'مضخة البئر، lost، سالم'. It can't be
 * pressed until the piece is on the server. A status without a colour of its own gets slate.
 */
function EquipmentRow({ item, price, onPress }: EquipmentRowProps) {
  const { name, status, waiting } = item
  const { label } = getStatusConfig(status)
  const person = personOf(item)
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={[name, label, person, price].filter(Boolean).join('، ')}
      disabled={!isOnServer(item)}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Icon name="tool" size={18} color="primary" />
      <Column grow gap={0}>
        <Text weight="semibold">{name}</Text>
        <Facts size={12} facts={[{ text: person }, { text: price }]} />
        {waiting ? <WaitingBadge /> : null}
      </Column>
      <Badge size="sm" label={label} color={EQUIPMENT_STATUS_COLORS[status] ?? HUES.slate} />
    </Pressable>
  )
}

/**
 * The height is a minimum, so a row can grow when the waiting badge is added under the facts.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 52 },
  pressed: { opacity: 0.6 },
})
