/*
 * Lets the user pick supplies from the warehouse and enter how much of each was used. The picks
 * live in the form's `warehouse_usages` array: the chips add and remove entries, and a row below
 * for each entry takes its quantity. Each entry carries its own label, so its row can be drawn
 * even if the item is no longer among the loaded supplies.
 */
import { useFieldArray } from 'react-hook-form'
import { type useWarehouse, warehouseQuantity, warehouseUnit } from '@/features/stock'
import { isOnServer } from '@/lib/records'
import { FilterChip } from '@/ui/lists/filter-chip'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { Facts } from '@/ui/record-card'
import { TitledCard } from '@/ui/titled-card'
import { AmountEntry } from './entry-fields'
import type { DailyRecordForm } from './entry-values'

/** What the day's work took from the farm's warehouse. */
export function SuppliesSection({ supplies }: { supplies: ReturnType<typeof useWarehouse> }) {
  // `fields` adds an `id` of its own to each entry, which serves as the React key. It isn't the
  // item's id; that is `item_id`.
  const { fields, append, remove } = useFieldArray<DailyRecordForm, 'warehouse_usages'>({
    name: 'warehouse_usages',
  })
  const items = supplies.rows.filter(isOnServer)
  // Entries already in the form or a loading error keep the card visible, even without any item to
  // pick.
  if (items.length === 0 && fields.length === 0 && !supplies.error) return null
  return (
    <TitledCard icon="archive" title="استخدام من المخزن (اختياري)">
      <Facts facts={[{ icon: 'alert-circle', text: supplies.error, color: 'danger' }]} />
      <Row wrap style={{ rowGap: 0 }}>
        {items.map((item) => {
          // The position is -1 for an item that isn't used. A chip appends only in that case, so
          // pressing it can't enter an item twice.
          const index = fields.findIndex(({ item_id }) => item_id === item.id)
          const label = `${item.name} (${warehouseUnit(item)})`
          return (
            <FilterChip
              key={item.id}
              label={`${item.name} · ${warehouseQuantity(item)}`}
              icon={item.quantity > 0 ? undefined : 'alert-triangle'}
              accent="primary"
              selected={index >= 0}
              onPress={() =>
                index >= 0 ? remove(index) : append({ item_id: item.id, label, quantity: '' })
              }
            />
          )
        })}
      </Row>
      {fields.map(({ id, label }, index) => (
        <Row key={id} gap={12} style={{ alignItems: 'flex-end' }}>
          <Column grow>
            <AmountEntry name={`warehouse_usages.${index}.quantity`} label={label} />
          </Column>
          <IconButton
            icon="x-circle"
            color="danger"
            label={`إزالة ${label}`}
            onPress={() => remove(index)}
          />
        </Row>
      ))}
    </TitledCard>
  )
}
