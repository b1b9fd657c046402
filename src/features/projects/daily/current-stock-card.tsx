/*
 * Lists what a project has in stock, with a sell button for each row. CurrentStockCard drops the
 * rows without stock and passes its other props unchanged to StockLine, whose button tells through
 * sellTargetOf which row is to be sold.
 */
import { inferStockUnit } from '@/features/farm-records'
import {
  DirectSales,
  DirectSellButton,
  type ProjectInventory,
  sellTargetOf,
  StockText,
} from '@/features/stock'
import { amountOf } from '@/lib/amount'
import type { Waiting } from '@/lib/records'
import { Card } from '@/ui/card'
import { HUES } from '@/ui/colors'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { WaitingBadge } from '@/ui/record-card'
import { Text } from '@/ui/text'

type CurrentStockCardProps = {
  stock: Waiting<ProjectInventory>[]
  canSell: boolean
  currency?: string | null
  sellLabel?: string
}

/** A project's stock, each row with a button for those who may sell it. Hidden while it is empty. */
export function CurrentStockCard({ stock, ...sale }: CurrentStockCardProps) {
  // Compares with 0 instead of asking for more than 0, so a negative stock such as -5 stays
  // visible.
  const rows = stock.filter((row) => amountOf(row.current_stock) !== 0)
  // DirectSales gets the unfiltered stock and is rendered even without rows. If it were inside the
  // condition, it would be unmounted as soon as a sale emptied the last row.
  return (
    <DirectSales stock={stock}>
      {rows.length > 0 ? (
        <Card role="group" aria-label="المخزون الحالي" padding={12} style={{ gap: 12 }}>
          {rows.map((row) => (
            <StockLine key={row.id} row={row} {...sale} />
          ))}
        </Card>
      ) : null}
    </DirectSales>
  )
}

type StockLineProps = Omit<CurrentStockCardProps, 'stock'> & { row: Waiting<ProjectInventory> }

/**
 * The button is rendered in every row, and `enabled` tells it whether this reader may sell. The
 * unit is inferred from the row's own unit and its project type.
 */
const StockLine = ({ row, canSell, currency, sellLabel }: StockLineProps) => (
  <Row wrap gap={12} style={{ justifyContent: 'space-between' }}>
    <Row gap={12}>
      <Icon name="archive" color={HUES.darkSlate} />
      <Column gap={0}>
        <StockText
          value={row.current_stock}
          unit={inferStockUnit(row.stock_unit, row.project_type)}
          size={20}
        />
        <Text size={12} color="mutedForeground">
          {row.item_name ? `المخزون الحالي · ${row.item_name}` : 'المخزون الحالي'}
        </Text>
        {row.waiting ? <WaitingBadge /> : null}
      </Column>
    </Row>
    <DirectSellButton
      target={sellTargetOf(row)}
      currency={currency}
      enabled={canSell}
      label={sellLabel}
    />
  </Row>
)
