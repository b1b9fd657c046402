/*
 * Draws the rows, cards and large figures of the money pages. Amounts arrive as finished texts, so
 * nothing here rounds them or adds a sign or currency. Where a part takes `net`, the number serves
 * only to choose colours; for the background of `NetCard`, 0 counts as a profit.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { netColor } from '@/features/finance'
import { Card } from '@/ui/card'
import { Colors, HUES } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { Row } from '@/ui/layout'
import { Text } from '@/ui/text'

type FinLineProps = {
  label: string
  /**
   * Already formatted, since it is both shown and read aloud as it stands.
   */
  amount: string
  color: string
  icon?: IconName
  /** For the total of the lines above. */
  closing?: boolean
}

/** An amount of money with its label. */
export const FinLine = ({ label, amount, color, icon, closing }: FinLineProps) => (
  <Row accessible accessibilityLabel={`${label}: ${amount}`} style={closing && styles.closing}>
    {icon ? <Icon name={icon} size={16} color="mutedForeground" /> : null}
    <Text weight={closing ? 'bold' : 'regular'} style={styles.label}>
      {label}
    </Text>
    <Text weight="bold" size={closing ? 17 : 14} color={color}>
      {amount}
    </Text>
  </Row>
)

/** A card in the colour of a profit or a loss. */
export const NetCard = ({ net, children }: { net: number; children: ReactNode }) => (
  <Card
    elevation="none"
    style={{
      gap: 12,
      borderColor: netColor(net),
      backgroundColor: net < 0 ? HUES.paleRose : HUES.paleGreen,
    }}
  >
    {children}
  </Card>
)

/**
 * `net` colours the figure and `amount` is what people read, so the caller must derive both from
 * the same number. `above` replaces the icon with a line of text.
 */
type NetAmountProps = { net: number; amount: string; above?: string; caption: string }

/**
 * A screen reader gets the block as one element. Its label starts with `above` if there is one,
 * otherwise with the caption, so that the amount follows a name.
 */
export const NetAmount = ({ net, amount, above, caption }: NetAmountProps) => (
  <View
    accessible
    accessibilityLabel={above ? `${above}: ${amount}، ${caption}` : `${caption}: ${amount}`}
    style={styles.net}
  >
    {above ? (
      <Text color="mutedForeground">{above}</Text>
    ) : (
      <Icon name="trending-up" size={28} color={netColor(net)} />
    )}
    <Text weight="bold" size={28} color={netColor(net)} numberOfLines={1} adjustsFontSizeToFit>
      {amount}
    </Text>
    <Text weight="semibold" color={netColor(net)}>
      {caption}
    </Text>
  </View>
)

export const Divider = () => <View style={styles.divider} />

/**
 * `label` takes up the free width of its row, which pushes the amount to the far end.
 */
const styles = StyleSheet.create({
  label: { flex: 1 },
  closing: { paddingTop: 12, borderTopWidth: 1, borderColor: Colors.light.border },
  net: { alignItems: 'center' },
  divider: { height: 1, backgroundColor: Colors.light.border },
})
