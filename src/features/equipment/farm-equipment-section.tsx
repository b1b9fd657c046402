import { useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { amountOf } from '@/lib/amount'
import { Colors } from '@/ui/colors'
import { getCurrencySymbol } from '@/ui/currencies'
import { ErrorState } from '@/ui/error-state'
import { formatNumber } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { LoadingSpinner } from '@/ui/loading-spinner'
import { NotBuiltYet } from '@/ui/not-built-yet'
import { PageSheet } from '@/ui/page-sheet'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { EQUIPMENT_STATUS_COLORS, getStatusConfig } from './equipment-status'
import { type FarmEquipment, useFarmEquipment } from './farm-equipment'

const hasPrice = ({ price }: FarmEquipment) => price !== null && price !== ''

type FarmEquipmentSectionProps = { farmId: string; currency: string }

/** What a farm works with, and what it is worth; nothing for a farm without equipment. */
export function FarmEquipmentSection({ farmId, currency }: FarmEquipmentSectionProps) {
  const { data: equipment, error, refresh } = useFarmEquipment(farmId)
  const [openId, setOpenId] = useState<string | null>(null)

  if (!equipment) {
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
  if (equipment.length === 0) return null

  const priced = equipment.filter(hasPrice)
  const written = (amount: number) => `${formatNumber(amount)} ${getCurrencySymbol(currency)}`
  const open = equipment.find(({ id }) => id === openId)
  return (
    <TitledCard icon="tool" title={`معدات المزرعة (${equipment.length})`}>
      {priced.length > 0 ? (
        <View style={styles.total}>
          <Text size={13} style={styles.grow}>{`مجموع قيمة المعدات (${priced.length})`}</Text>
          <Text weight="bold" color="primary">
            {written(priced.reduce((sum, { price }) => sum + amountOf(price), 0))}
          </Text>
        </View>
      ) : null}
      {equipment.map((item) => (
        <EquipmentRow
          key={item.id}
          item={item}
          price={hasPrice(item) ? written(amountOf(item.price)) : null}
          onPress={() => setOpenId(item.id)}
        />
      ))}
      <PageSheet visible={!!open} onClose={() => setOpenId(null)} title={open?.name}>
        <NotBuiltYet />
      </PageSheet>
    </TitledCard>
  )
}

type EquipmentRowProps = { item: FarmEquipment; price: string | null; onPress: () => void }

function EquipmentRow({ item, price, onPress }: EquipmentRowProps) {
  const { name, status } = item
  const { label } = getStatusConfig(status)
  const color = EQUIPMENT_STATUS_COLORS[status] ?? '#64748b'
  const person = item.assigned_employee_name || item.operator
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={[name, label, person, price].filter(Boolean).join('، ')}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Icon name="tool" size={18} color="primary" />
      <View style={styles.grow}>
        <Text weight="semibold">{name}</Text>
        {person ? (
          <Text size={12} color="mutedForeground">
            {person}
          </Text>
        ) : null}
      </View>
      <View style={styles.end}>
        <View style={[styles.status, { borderColor: color }]}>
          <Text weight="semibold" size={11} color={color}>
            {label}
          </Text>
        </View>
        {price ? <Text size={13}>{price}</Text> : null}
      </View>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  total: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 8,
    padding: 10,
    borderRadius: Colors.radius,
    backgroundColor: Colors.light.primaryLight,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 52 },
  pressed: { opacity: 0.6 },
  grow: { flexGrow: 1, flexShrink: 1 },
  end: { alignItems: 'flex-end', gap: 4 },
  status: { borderWidth: 1, borderRadius: 999, paddingHorizontal: 8 },
})
