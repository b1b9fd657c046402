/*
 * Shows a farm's supplies in one card: totals on top, a row for each supply, then a spinner, an
 * error or a note that there is nothing yet. The rows come from `useWarehouse`, and the same hook
 * supplies the retry and the archiving. A single sheet at the bottom serves both adding and
 * editing, steered by the `form` state that the buttons set. The edit and delete controls need
 * `canEdit` and also a row for which `isOnServer` holds.
 */
import { useState } from 'react'
import { amountOf, sumOf } from '@/lib/amount'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { isOnServer, type Waiting } from '@/lib/records'
import { Button } from '@/ui/button'
import { HUES } from '@/ui/colors'
import { getCurrencySymbol } from '@/lib/currencies'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { ErrorState } from '@/ui/states/error-state'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { arabicFigure } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { EditAndDelete, WaitingBadge } from '@/ui/record-card'
import { StatusBadge } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import {
  useWarehouse,
  WAREHOUSE_CATEGORIES,
  type WarehouseItem,
  warehouseQuantity,
  warehouseUnit,
} from './warehouse'
import { WarehouseItemForm } from './warehouse-item-form'

type GeneralWarehouseSectionProps = { farmId: string; currency?: string | null; canEdit: boolean }

/** A farm's supplies with what they are worth. */
export function GeneralWarehouseSection(props: GeneralWarehouseSectionProps) {
  const { farmId, currency, canEdit } = props
  const { rows: items, loading, error, refresh, archive } = useWarehouse(farmId)
  // Null keeps the sheet closed, `{}` opens it for a new supply and `{ item }` opens it to edit
  // that one. Visibility and mode come from this one value, so they can't contradict each other.
  const [form, setForm] = useState<{ item?: WarehouseItem } | null>(null)
  const symbol = getCurrencySymbol(currency)
  // Kept unrounded here and rounded only in the tile: 3 units at 2.5 and 10 at 1 make 17.5, shown
  // as 18.
  const value = sumOf(items, (item) => amountOf(item.quantity) * amountOf(item.price_per_unit))

  // `archive` runs only from the confirming callback, and its result goes to `reportFailure`,
  // which holds the message for a deletion that failed.
  const remove = ({ id, name }: WarehouseItem) =>
    platformConfirm(
      'حذف',
      `هل تريد حذف "${name}" من المخزن؟`,
      () => reportFailure(archive(id), 'فشل الحذف.'),
      'حذف',
      true,
    )

  const add = (
    <Button
      label="إضافة"
      accessibilityLabel="إضافة عنصر للمخزن"
      size="sm"
      icon={<Icon name="plus" size={16} color="primaryForeground" />}
      onPress={() => setForm({})}
    />
  )

  // Rows already loaded stay listed during a reload or after an error, because the status block
  // comes below them instead of replacing them. Loading is tested before the error, and the empty
  // note appears only when neither applies. The tiles need a value above 0, so supplies without a
  // price are listed without totals.
  return (
    <TitledCard title="المخزن العام" icon="archive" action={canEdit ? add : null}>
      {value > 0 && !error ? (
        <FigureTiles
          figures={[
            { label: 'صنف', value: arabicFigure(items.length) },
            { label: 'القيمة الإجمالية', value: `${arabicFigure(Math.round(value))} ${symbol}` },
          ]}
        />
      ) : null}
      {items.map((item) => (
        <Row key={item.id} gap={12} role="group" aria-label={item.name}>
          <ItemFacts item={item} />
          {canEdit && isOnServer(item) ? (
            <EditAndDelete
              name={item.name}
              onEdit={() => setForm({ item })}
              onDelete={() => remove(item)}
            />
          ) : null}
        </Row>
      ))}
      {loading ? (
        <LoadingSpinner size="small" fullScreen={false} />
      ) : error ? (
        <ErrorState description={error} onRetry={refresh} />
      ) : items.length === 0 ? (
        <Text color="mutedForeground">
          لا توجد عناصر في المخزن — أضف علفاً أو سماداً أو أي مستلزم
        </Text>
      ) : null}
      <WarehouseItemForm
        farmId={farmId}
        symbol={symbol}
        item={form?.item}
        visible={!!form}
        onClose={() => setForm(null)}
      />
    </TitledCard>
  )
}

/**
 * Returns a fragment so that both columns become direct children of the caller's `Row`, beside its
 * buttons. A quantity of 0 or less takes the danger colour, and a price of 0 is left out instead
 * of being shown as a price.
 */
const ItemFacts = ({ item }: { item: Waiting<WarehouseItem> }) => (
  <>
    <Column grow gap={2}>
      <Text weight="semibold">{item.name}</Text>
      <Row wrap gap={4}>
        <StatusBadge of={WAREHOUSE_CATEGORIES} status={item.category} />
        {item.waiting ? <WaitingBadge /> : null}
      </Row>
      {item.notes ? (
        <Text size={12} color="mutedForeground" numberOfLines={1}>
          {withNumbersInOrder(item.notes)}
        </Text>
      ) : null}
    </Column>
    <Column gap={0} style={{ alignItems: 'flex-end' }}>
      <Text weight="bold" color={item.quantity > 0 ? HUES.green : 'danger'}>
        {warehouseQuantity(item)}
      </Text>
      {item.price_per_unit > 0 ? (
        <Text size={12} color="mutedForeground">
          {`${item.price_per_unit}/${warehouseUnit(item)}`}
        </Text>
      ) : null}
    </Column>
  </>
)
