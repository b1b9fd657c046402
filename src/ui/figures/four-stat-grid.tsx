/*
 * Shows up to four sums as tinted tiles with an icon, the amount and its label. The tiles are
 * listed as tuples, then drawn in that order by one shared piece of markup, which skips those
 * without an amount.
 */
import { StyleSheet, View } from 'react-native'
import { Colors, HUES } from '../colors'
import { formatMoney } from '../format'
import { Icon, type IconName } from '../icon'
import { Row } from '../layout'
import { Text } from '../text'

type FourStatGridProps = {
  currencySymbol: string
  establishmentCosts?: number
  dailyCosts?: number
  revenue?: number
  /**
   * Shown as given, not worked out from the other three. Below 0 it turns red; 0 is green.
   */
  netProfit?: number
}

type Tile = [label: string, amount: number | undefined, icon: IconName, color: string]

/** The money of a farm or project at a glance. A tile whose amount is not given is left out. */
export function FourStatGrid({ currencySymbol, netProfit, ...amounts }: FourStatGridProps) {
  const tiles: Tile[] = [
    ['التكاليف التأسيسية', amounts.establishmentCosts, 'home', HUES.darkAmber],
    ['المصاريف التشغيلية', amounts.dailyCosts, 'trending-down', HUES.red],
    ['الإيرادات', amounts.revenue, 'trending-up', HUES.green],
    ['صافي الربح', netProfit, 'dollar-sign', (netProfit ?? 0) < 0 ? HUES.red : HUES.green],
  ]
  return (
    <Row wrap>
      {tiles.map(([label, amount, icon, color]) => {
        // Only `undefined` hides a tile: an amount of 0 is still shown.
        if (amount === undefined) return null
        const written = formatMoney(amount, currencySymbol)
        // The `14` added to the colour is its opacity, 20 of 255 or about 8%, which works only
        // with six-digit hex colours.
        return (
          <View
            key={label}
            accessible
            accessibilityLabel={`${label}: ${written}`}
            style={[styles.tile, { backgroundColor: `${color}14` }]}
          >
            <Icon name={icon} size={18} color={color} />
            <Text weight="bold" size={16} color={color} numberOfLines={1} adjustsFontSizeToFit>
              {written}
            </Text>
            <Text size={12} color="mutedForeground">
              {label}
            </Text>
          </View>
        )
      })}
    </Row>
  )
}

/**
 * A third tile would need 135% of the line, so two share it; a tile left alone grows to the full
 * width.
 */
const styles = StyleSheet.create({
  tile: {
    flexGrow: 1,
    flexBasis: '45%',
    alignItems: 'center',
    gap: 2,
    padding: 12,
    borderRadius: Colors.radius,
  },
})
