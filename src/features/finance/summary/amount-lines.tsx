/*
 * Draws labelled amounts and lets a line unfold into the parts it is made of. `AmountLine` is a
 * single row, `Folded` handles opening and showing more for any kind of item, and `Breakdown`
 * joins the two for lists of amounts. `Folded` holds the only state, the number of items currently
 * allowed to show.
 */
import { type ReactNode, useState } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import type { Amount } from '@/lib/amount'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { Colors } from '@/ui/colors'
import { formatMoney } from '@/ui/format'
import { Icon, type IconName } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { Text } from '@/ui/text'

/**
 * `chip` accepts `false`, null and an empty text, so a caller can pass a condition directly and
 * get no badge.
 */
type Line = { label: string; amount: Amount; chip?: string | false | null }

type AmountLineProps = Line & { symbol: string; color: string; icon?: IconName; isTotal?: boolean }

/**
 * The row is one accessible element with its own label, so a screen reader reads the name and
 * amount together.
 */
export function AmountLine({ label, amount, chip, symbol, color, icon, isTotal }: AmountLineProps) {
  const written = formatMoney(amount, symbol)
  return (
    <Row accessible accessibilityLabel={`${label}: ${written}`} style={isTotal && styles.total}>
      {icon ? <Icon name={icon} size={15} color="mutedForeground" /> : null}
      <Row wrap gap={6} style={styles.grow}>
        <Text size={13} weight={isTotal ? 'bold' : 'regular'} style={styles.label}>
          {label}
        </Text>
        {chip ? <Badge size="sm" variant="info" label={chip} /> : null}
      </Row>
      <Text weight={isTotal ? 'bold' : 'semibold'} color={color}>
        {written}
      </Text>
    </Row>
  )
}

/** How many items an opened list shows at first: a farm may have entries of many years. */
const AT_A_TIME = 30

type FoldedProps<Item> = {
  head: ReactNode
  items: readonly Item[]
  item: (item: Item, index: number) => ReactNode
  /** Folds even a single item, which is otherwise shown at once. */
  foldsOne?: boolean
}

/** A line that opens on a tap and shows what it is made of. */
export function Folded<Item>({ head, items, item, foldsOne }: FoldedProps<Item>) {
  // A number and not a flag: 0 means closed, and anything above is how many items may show.
  // Closing sets it back to 0, so a list opens again with its first 30.
  const [opened, setOpened] = useState(0)
  // By default two or more items fold, with `foldsOne` already one. An empty list doesn't fold in
  // either case and leaves the bare head without an arrow.
  const folds = items.length > (foldsOne ? 0 : 1)
  // With 70 items, the first tap shows 30 and the button raises the limit to 60 and then 90.
  // `slice` stops at the end, and the button goes away because 90 isn't below 70. A list that
  // doesn't fold has at most one item.
  const shown = folds ? items.slice(0, opened) : items
  return (
    <Column>
      {folds ? (
        <Pressable
          accessibilityRole="button"
          aria-expanded={opened > 0}
          onPress={() => setOpened(opened > 0 ? 0 : AT_A_TIME)}
          style={styles.head}
        >
          <Column grow>{head}</Column>
          <Icon name={opened ? 'chevron-up' : 'chevron-down'} size={18} color="mutedForeground" />
        </Pressable>
      ) : (
        head
      )}
      {shown.map(item)}
      {opened > 0 && opened < items.length ? (
        <Button variant="ghost" label="عرض المزيد" onPress={() => setOpened(opened + AT_A_TIME)} />
      ) : null}
    </Column>
  )
}

/**
 * The symbol is given once for the head and passed on to the items, so a breakdown stays in one
 * currency.
 */
type BreakdownProps = AmountLineProps & { items: Line[]; foldsOne?: boolean }

/** An amount with the amounts that it is made of. */
export const Breakdown = ({ items, foldsOne, ...line }: BreakdownProps) => (
  <Folded
    head={<AmountLine {...line} />}
    items={items}
    foldsOne={foldsOne}
    item={(item, index) => (
      <Column key={index} style={styles.item}>
        <AmountLine {...item} symbol={line.symbol} color="mutedForeground" />
      </Column>
    )}
  />
)

/**
 * The head is at least 44 high to be easy to tap. Its negative margins take 12 of that back from
 * the layout, so that lines which fold don't stand much further apart than plain ones.
 */
const styles = StyleSheet.create({
  grow: { flex: 1 },
  label: { flexShrink: 1 },
  total: { paddingTop: 10, borderTopWidth: 1, borderColor: Colors.light.border },
  head: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 44, marginVertical: -6 },
  item: { marginStart: 7, paddingStart: 14, borderStartWidth: 2, borderColor: Colors.light.border },
})
