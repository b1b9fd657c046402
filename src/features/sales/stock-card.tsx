import { inferStockUnit, useFarmRights } from '@/features/farm-records'
import { DirectSellButton, type ProjectInventory, sellTargetOf, StockText } from '@/features/stock'
import type { Waiting } from '@/lib/records'
import { HUES } from '@/ui/colors'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { CardTitle, RecordCard } from '@/ui/record-card'

/** A farm's stock of one product. It is sold in the farm's currency. */
export function StockCard({ row }: { row: Waiting<ProjectInventory> }) {
  const { canEdit } = useFarmRights()
  const farm = row.farm_name ?? ''
  const produce = row.item_name ?? row.project_name
  return (
    <RecordCard label={[farm, produce].filter(Boolean).join(' — ')} waiting={row.waiting}>
      <Row gap={10}>
        <Icon name="archive" color={HUES.azure} />
        <Column grow>
          <CardTitle title={farm} note={produce} />
        </Column>
        <StockText
          value={row.current_stock}
          unit={inferStockUnit(row.stock_unit, row.project_type)}
          size={18}
        />
      </Row>
      <DirectSellButton
        enabled={canEdit && !row.is_stale}
        currency={row.currency}
        // Here a sale is named after the farm, and seedlings are sold like any other stock.
        target={{ ...sellTargetOf(row), projectName: farm, nurseryItemId: null }}
      />
    </RecordCard>
  )
}
