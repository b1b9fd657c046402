/*
 * Shows a stock figure in bold with its unit, if it has one, in smaller text; a negative stock
 * appears as 0.
 */
import type { Amount } from '@/lib/amount'
import { HUES } from '@/ui/colors'
import { Text } from '@/ui/text'
import { formatStock } from './stock'

type StockTextProps = {
  value: Amount | undefined
  unit?: string | null
  size?: number
  /** For figure and unit, instead of their usual colours. */
  neutralColor?: string
}

/**
 * The unit is 4 smaller than the figure but at least 11, so 20 gives 16 and the default 14 gives
 * 11.
 */
export const StockText = ({ value, unit, size = 14, neutralColor }: StockTextProps) => (
  <Text weight="bold" size={size} color={neutralColor ?? HUES.azure}>
    {formatStock(value)}
    {unit ? (
      <Text size={Math.max(size - 4, 11)} color={neutralColor ?? HUES.darkSlate}>{` ${unit}`}</Text>
    ) : null}
  </Text>
)
