/*
 * Draws a report's summary cards and, below them, its table, inside a view that can scroll
 * sideways. When a table has too many columns for the usual width, `useFixedColumn` turns the
 * scroll offset into a shift that holds the cards and the first column in view. `ReportList` hands
 * that shift through `Titles` and `Line` to `Cell`, which applies it. Other tables get no shift
 * and are as wide as the screen, so they don't scroll sideways.
 */
import { type ReactNode, useEffect, useState } from 'react'
import {
  Animated,
  Platform,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { Row } from '@/ui/layout'
import { RecordList } from '@/ui/lists/record-list'
import { PageSections } from '@/ui/sections/page-sections'
import { Text } from '@/ui/text'
import type { ReportResult, SummaryCard } from './report'

/** A table with more columns than this scrolls sideways. */
const FITTING_COLUMNS = 5
/**
 * The least width for each column of a wide table; on a wider screen the columns share the extra
 * space.
 */
const COLUMN_WIDTH = 84
/** The list's margins at both sides together. */
const MARGINS = 32

const NO_ROWS = {
  icon: 'file-text',
  title: 'لا توجد بيانات',
  description: 'لم يتم إضافة أي سجلات لهذا التقرير',
} as const

export function ReportList({ report, filterKey }: { report: ReportResult; filterKey: string }) {
  const { summary, headers, items } = report
  const screen = useWindowDimensions().width
  // Without rows the titles are left out too, so there is nothing to widen.
  const isWide = items.length > 0 && headers.length > FITTING_COLUMNS
  // Nine columns need 9 * 84 + 32 = 788. A screen of 400 then scrolls by 388, and a screen of 800
  // has no need to.
  const width = Math.max(screen, isWide ? headers.length * COLUMN_WIDTH + MARGINS : 0)
  const { follow, fixedStyle } = useFixedColumn(width - screen)
  const firstColumnStyle = isWide ? fixedStyle : undefined
  // The head is only as wide as the screen without its margins, and takes the same shift as the
  // first column. Otherwise the cards would stretch over the whole table and scroll out of view.
  return (
    <Animated.ScrollView
      horizontal
      keyboardShouldPersistTaps="handled"
      scrollEnabled={width > screen}
      onScroll={follow}
      scrollEventThrottle={16}
    >
      <View style={{ width }}>
        <RecordList
          gapless
          filterKey={filterKey}
          list={{ rows: items }}
          empty={NO_ROWS}
          header={
            <>
              <Animated.View style={[styles.head, { width: screen - MARGINS }, firstColumnStyle]}>
                <PageSections page="reports" />
                <Row wrap style={styles.cards}>
                  {summary.map((figure) => (
                    <Figure key={figure.label} {...figure} />
                  ))}
                </Row>
              </Animated.View>
              {items.length > 0 ? (
                <Titles headers={headers} firstColumnStyle={firstColumnStyle} />
              ) : null}
            </>
          }
          card={({ cells }, index) => (
            <Line
              headers={headers}
              cells={cells()}
              firstColumnStyle={firstColumnStyle}
              isShaded={index % 2 === 1}
            />
          )}
        />
      </View>
    </Animated.ScrollView>
  )
}

/**
 * Keeps the first column in place while the table scrolls sideways. From right to left, the offset
 * falls from 0 in the browser, and from `distance` on Android.
 */
function useFixedColumn(distance: number) {
  // The offset at rest, where the shift must be 0. With a distance of 388, scrolling to the far
  // end takes the offset from 388 to 0 on Android and from 0 to -388 in the browser; the shift is
  // -388 in both.
  const begin = Platform.OS === 'web' ? 0 : distance
  // Made once and kept, since the scroll event and the style must share the same value.
  const [offset] = useState(() => new Animated.Value(begin))
  // On Android the resting offset changes with the report's columns and the screen's width. If the
  // value kept the old one, the column would be out of place before any scrolling.
  useEffect(() => offset.setValue(begin), [offset, begin])
  // The native driver moves the column without waiting for JavaScript; the browser has no such
  // driver.
  const useNativeDriver = Platform.OS !== 'web'
  return {
    follow: Animated.event([{ nativeEvent: { contentOffset: { x: offset } } }], {
      useNativeDriver,
    }),
    fixedStyle: { transform: [{ translateX: Animated.subtract(offset, begin) }] },
  }
}

type FixedStyle = ReturnType<typeof useFixedColumn>['fixedStyle']

/**
 * A screen reader takes the card as one element and says the label first, although the value is
 * drawn above it.
 */
const Figure = ({ label, value, color }: SummaryCard) => (
  <Card
    accessible
    accessibilityLabel={`${label}: ${value}`}
    elevation="none"
    padding={10}
    style={styles.figure}
  >
    <Text
      weight="bold"
      size={20}
      color={color}
      numberOfLines={1}
      adjustsFontSizeToFit
      style={styles.center}
    >
      {value}
    </Text>
    <Text size={12} color="mutedForeground" style={styles.center}>
      {label}
    </Text>
  </Card>
)

type LineProps = {
  headers: string[]
  /** Keeps the first column in place while the table scrolls sideways. */
  firstColumnStyle: FixedStyle | undefined
}

/**
 * Titles can serve as keys, because `tableOf` takes them from the keys of one object, where none
 * occurs twice.
 */
const Titles = ({ headers, firstColumnStyle }: LineProps) => (
  <View style={[styles.line, styles.titles]}>
    {headers.map((title, column) => (
      <Cell key={title} fixedStyle={column === 0 && firstColumnStyle} background={styles.titles}>
        <Text weight="bold" size={11} color="primary" numberOfLines={2} style={styles.text}>
          {title}
        </Text>
      </Cell>
    ))}
  </View>
)

/**
 * The row is read out as one element, with a title before each text. Cells go by position as their
 * key, since two columns may show the same text.
 */
const Line = ({
  headers,
  firstColumnStyle,
  cells,
  isShaded,
}: LineProps & { cells: string[]; isShaded: boolean }) => (
  <View
    accessible
    accessibilityLabel={cells.map((text, column) => `${headers[column]}: ${text}`).join('، ')}
    style={[styles.line, isShaded && styles.shaded]}
  >
    {cells.map((text, column) => (
      <Cell
        key={column}
        fixedStyle={column === 0 && firstColumnStyle}
        background={isShaded ? styles.shaded : styles.plain}
      >
        <Text size={11} numberOfLines={2} style={styles.text}>
          {text}
        </Text>
      </Cell>
    ))}
  </View>
)

type CellProps = {
  fixedStyle: FixedStyle | false | undefined
  /**
   * Used only for a fixed cell, which has to cover the columns that pass under it. Other cells let
   * the row's own background show.
   */
  background: ViewStyle
  children: ReactNode
}

const Cell = ({ fixedStyle, background, children }: CellProps) =>
  fixedStyle ? (
    <Animated.View style={[styles.cell, styles.fixed, background, fixedStyle]}>
      {children}
    </Animated.View>
  ) : (
    <View style={styles.cell}>{children}</View>
  )

const styles = StyleSheet.create({
  head: { paddingBottom: 12 },
  cards: { alignItems: 'stretch' },
  figure: { flexBasis: '40%', flexGrow: 1 },
  center: { textAlign: 'center' },
  line: { flexDirection: 'row', gap: 4, minHeight: 44 },
  titles: { backgroundColor: Colors.light.primaryLight },
  shaded: { backgroundColor: Colors.light.muted },
  plain: { backgroundColor: Colors.light.background },
  cell: { flex: 1, justifyContent: 'center', paddingVertical: 4 },
  // The other columns pass under it, also through the margin.
  fixed: { zIndex: 1, marginStart: -MARGINS / 2, paddingStart: MARGINS / 2 },
  // Otherwise the browser goes by a text's first letter, and a number has none.
  text: { textAlign: 'center', writingDirection: 'rtl' },
})
