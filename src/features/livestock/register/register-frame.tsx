/*
 * Lays out one register as a scrolling list, with figures, an add button and a switch for closed
 * entries above the cards. The caller decides through `isActive` what counts as closed and draws
 * each card itself. The frame filters the rows and gives the same filtered rows to the list and to
 * `useScrollTo`, so that the index it scrolls to fits what is drawn.
 */
import type { FlashListRef } from '@shopify/flash-list'
import {
  type ReactElement,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react'
import { StyleSheet } from 'react-native'
import { useInView } from '@/lib/records'
import { Button } from '@/ui/button'
import { HUES } from '@/ui/colors'
import { type Figure, FigureTiles } from '@/ui/figures/figure-tiles'
import { Icon, type IconName } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { RecordList } from '@/ui/lists/record-list'
import { ActionBtn } from './action-btn'

type RegisterFrameProps<Entry> = {
  /**
   * `rows` must hold the closed entries too, as the frame counts and hides them itself.
   */
  list: {
    rows: Entry[]
    isKnown: boolean
    loading: boolean
    error: string | null
    refresh: () => unknown
  }
  isActive: (entry: Entry) => boolean
  figures: Figure[]
  add?: { label: string; onPress: () => void }
  /** Drawn above the cards; gets their number. */
  banner?: (shown: number) => ReactNode
  empty: { icon: IconName; title: string }
  /** Shown if all entries are closed and hidden. */
  noneActive: string
  /** The entry to scroll to. It shows even while closed ones are hidden. */
  markedId?: string
  card: (entry: Entry, index: number) => ReactElement
}

/** What the registers of females, males and births have in common: figures, toolbar and cards. */
export function RegisterFrame<Entry extends { id: string }>(props: RegisterFrameProps<Entry>) {
  const { list, isActive, figures, add, banner, empty, noneActive, markedId, card } = props
  const [showsClosed, setShowsClosed] = useState(true)
  // Counted from all rows, not the shown ones, so the switch stays available while closed entries
  // are hidden.
  const closed = list.rows.filter((entry) => !isActive(entry)).length
  // Of 10 rows with 3 closed, hiding leaves 7, or 8 if the marked entry is one of the closed.
  const rows = list.rows.filter((entry) => showsClosed || isActive(entry) || entry.id === markedId)
  const scroller = useScrollTo<Entry>(rows, markedId)

  // The figures wait for `isKnown`, so no totals appear before there are rows to count.
  const header = (
    <Column gap={12} style={styles.header}>
      {list.isKnown ? <FigureTiles narrow figures={figures} /> : null}
      <Row wrap style={styles.toolbar}>
        {add ? (
          <Button
            size="sm"
            icon={<Icon name="plus" size={16} color="primaryForeground" />}
            {...add}
          />
        ) : null}
        {closed > 0 ? (
          <ActionBtn
            {...(showsClosed
              ? { label: 'إخفاء المغلقة', icon: 'eye-off', color: HUES.sky }
              : { label: `المغلقة (${closed})`, icon: 'eye', color: HUES.grey })}
            onPress={() => setShowsClosed(!showsClosed)}
          />
        ) : null}
      </Row>
      {banner?.(rows.length)}
    </Column>
  )
  const allHidden = {
    icon: 'check-circle',
    title: `${noneActive} — اضغط "المغلقة" لعرض السجلات`,
  } as const
  // With closed entries present, the list can only be empty because they are hidden, so the text
  // then points to the switch.
  return (
    <RecordList
      ref={scroller}
      list={{ ...list, rows }}
      header={header}
      empty={closed > 0 ? allHidden : empty}
      card={card}
    />
  )
}

/** A list that has just come into view needs this long to measure its rows. */
const MEASURING_MS = 150

function useScrollTo<Entry extends { id: string }>(rows: Entry[], id: string | undefined) {
  const scroller = useRef<FlashListRef<Entry>>(null)
  const index = rows.findIndex((row) => row.id === id)
  // `useInView` stands first because a hook must run on every render; after `index >= 0 &&` it
  // would be skipped for a missing row.
  const isThere = useInView() && index >= 0
  // The effect event reads the index of the latest render when the timer fires, so rows that
  // arrive during the wait don't send the list to an old position.
  const scroll = useEffectEvent(
    () => void scroller.current?.scrollToIndex({ index, viewOffset: -12, animated: false }),
  )
  // The index is no dependency, so hiding or adding rows doesn't scroll again while the marked row
  // stays. Leaving the view clears the timer, and coming back scrolls anew.
  useEffect(() => {
    if (!isThere) return
    const wait = setTimeout(() => scroll(), MEASURING_MS)
    return () => clearTimeout(wait)
  }, [isThere, id])
  return scroller
}

const styles = StyleSheet.create({
  header: { marginBottom: 12 },
  toolbar: { justifyContent: 'space-between' },
})
