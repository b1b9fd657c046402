/*
 * Renders rows as a list of pressable cards and leaves the content of each card to the caller's
 * children function. The route is turned into a single press handler that all cards share, so a
 * tap opens the same screen whichever row it hits.
 */
import type { ReactElement, ReactNode } from 'react'
import { useRouteOpener } from '@/shell/navigation/use-route-opener'
import { Card } from '@/ui/card'
import type { IconName } from '@/ui/icon'
import { RecordList } from '@/ui/lists/record-list'

type CardListProps<Row> = {
  rows: Row[]
  /** The screen that a tap on any card opens. */
  route: string
  empty: { icon: IconName; title: string }
  header?: ReactElement
  /** The content of a card. */
  children: (row: Row, index: number) => ReactNode
}

export function CardList<Row extends { id: string }>(props: CardListProps<Row>) {
  // What remains in `list` is the empty state and the optional header, which RecordList takes as
  // they are.
  const { rows, route, children, ...list } = props
  const onPress = useRouteOpener()(route)
  return (
    <RecordList
      {...list}
      list={{ rows }}
      card={(row, index) => (
        <Card padding={14} onPress={onPress} style={{ gap: 10 }}>
          {children(row, index)}
        </Card>
      )}
    />
  )
}
