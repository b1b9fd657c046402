import type { Amount } from '@/lib/amount'
import { Text } from '@/ui/text'
import { formatStock } from './stock'

type StockTextProps = {
  value: Amount | undefined
  unit?: string | null
  size?: number
  decimals?: number
  /** For figure and unit, in place of the stock's blue. */
  neutralColor?: string
}

export const StockText = ({ value, unit, size = 14, decimals, neutralColor }: StockTextProps) => (
  <Text weight="bold" size={size} color={neutralColor ?? '#2563eb'}>
    {formatStock(value, decimals)}
    {unit ? (
      <Text size={Math.max(size - 4, 11)} color={neutralColor ?? '#475569'}>{` ${unit}`}</Text>
    ) : null}
  </Text>
)
