import {
  DirectSellButton,
  type DirectSellTarget,
  inferStockUnit,
  StockText,
} from '@/features/stock'
import { Card } from '@/ui/card'
import { HUES } from '@/ui/colors'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { WaitingBadge } from '@/ui/record-card'
import { Text } from '@/ui/text'

type CurrentStockCardProps = {
  target: DirectSellTarget
  /** The name of the nursery item whose stock this is. */
  item?: string | null
  isWaiting: boolean
  canSell: boolean
  currency?: string | null
  sellLabel?: string
}

export function CurrentStockCard({
  target,
  item,
  isWaiting,
  canSell,
  currency,
  sellLabel,
}: CurrentStockCardProps) {
  return (
    <Card role="group" aria-label="المخزون الحالي" padding={12}>
      <Row wrap gap={12} style={{ justifyContent: 'space-between' }}>
        <Row gap={12}>
          <Icon name="archive" color={HUES.darkSlate} />
          <Column gap={0}>
            <StockText
              value={target.currentStock}
              unit={inferStockUnit(target.stockUnit, target.projectType)}
              size={20}
            />
            <Text size={12} color="mutedForeground">
              {item ? `المخزون الحالي · ${item}` : 'المخزون الحالي'}
            </Text>
            {isWaiting ? <WaitingBadge /> : null}
          </Column>
        </Row>
        <DirectSellButton
          target={target}
          currency={currency}
          enabled={canSell}
          label={sellLabel}
          compact
        />
      </Row>
    </Card>
  )
}
