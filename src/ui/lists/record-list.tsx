import { FlashList, type FlashListRef } from '@shopify/flash-list'
import {
  type ComponentProps,
  type ReactElement,
  type Ref,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { type NativeScrollEvent, type NativeSyntheticEvent, StyleSheet, View } from 'react-native'
import { useInView } from '@/lib/records'
import { useAccount } from '@/lib/records/use-account'
import { Button } from '../button'
import { EmptyState } from '../states/empty-state'
import { ErrorState } from '../states/error-state'
import { ListCell } from './list-cell'
import { LoadingSpinner } from '../states/loading-spinner'
import { NotInSupportMode } from '../states/not-in-support-mode'
import { usePullToReload } from './use-pull-to-reload'

type RecordListProps<Row> = {
  /** The result of `useRecordList`, or a part of it. */
  list: {
    rows: readonly Row[]
    loading?: boolean
    error?: string | null
    refresh?: () => unknown
    loadMore?: () => unknown
    loadingMore?: boolean
    hasMore?: boolean
    notInSupportMode?: boolean
    /** When a record was last added, as from `useAddedAt`: a new time scrolls the list to the top. */
    addedAt?: number
    /** The card of such a row is faded, and can't be pressed. */
    isBusy?: (id: string) => boolean
  }
  /** The search and filters of `rows` as one text. With another one, the list starts at the top. */
  filterKey?: string
  columns?: 1 | 2
  /** Without gaps between the rows, as in a table. */
  gapless?: boolean
  loadingMessage?: string
  /** Shown without any rows. Null if the header says enough. */
  empty: ComponentProps<typeof EmptyState> | null
  /** Scrolls with the cards, and is also shown without any. */
  header?: ReactElement
  footer?: ReactElement
  /** A card is reused for other rows, so it has to store its own state by its row's id. */
  card: (row: Row, index: number) => ReactElement
  /** For cards that look very different: one is reused only for rows of the same shape. */
  shapeOf?: (row: Row) => string
  ref?: Ref<FlashListRef<Row>>
}

/**
 * The rows to show. The old ones stay until another filter has its answer, because otherwise a tap
 * in that moment would be lost. They also stay while the list is hidden, because it can't measure
 * new cards there.
 */
function useShown<Row>(rows: readonly Row[], filterKey: string, loading = false) {
  const account = useAccount()
  const inView = useInView()
  const [last, setLast] = useState({ rows, filterKey, account })
  const awaitsAnswer = loading && filterKey !== last.filterKey && last.rows.length > 0
  const showsLast = account === last.account && (awaitsAnswer || !inView)
  if (showsLast) return { ...last, awaitsAnswer, showsLast }
  if (rows !== last.rows || filterKey !== last.filterKey || account !== last.account) {
    setLast({ rows, filterKey, account })
  }
  return { rows, filterKey, awaitsAnswer: false, showsLast }
}

/**
 * Records as cards, with more of them on scrolling; or the reason why there are none. Another
 * filter starts at the top.
 */
export function RecordList<Row extends { id: string }>({
  list,
  filterKey: ownKey = '',
  columns = 1,
  gapless,
  loadingMessage,
  empty,
  header,
  footer,
  card,
  shapeOf,
  ref,
}: RecordListProps<Row>) {
  const { loading, error, refresh, loadMore, loadingMore, hasMore, notInSupportMode } = list
  const { rows, filterKey, awaitsAnswer, showsLast } = useShown(
    list.rows,
    `${ownKey} ${list.addedAt}`,
    loading,
  )
  const pullToReload = usePullToReload()
  /** The `filterKey` whose rows are scrolled past the header; null at the top. */
  const [scrolledFilterKey, setScrolledFilterKey] = useState<string | null>(null)
  const headerHeight = useRef(0)
  const scroller = useRef<FlashListRef<Row>>(null)
  useImperativeHandle(ref, () => scroller.current!)
  useLayoutEffect(
    () => scroller.current?.scrollToOffset({ offset: 0, animated: false }),
    [filterKey],
  )

  // With two columns, each item of the list is a line of two rows, with the key of its first.
  const lines = columns === 1 ? rows : rows.filter((_, index) => index % 2 === 0)
  const cell = (row: Row | undefined, index: number) => (
    <View style={[columns === 2 && styles.cell, row && list.isBusy?.(row.id) && styles.busy]}>
      {row ? card(row, index) : null}
    </View>
  )
  const line = (row: Row, index: number) =>
    columns === 1 ? (
      cell(row, index)
    ) : (
      <View style={styles.pair}>
        {cell(row, index * 2)}
        {cell(rows[index * 2 + 1], index * 2 + 1)}
      </View>
    )

  const end = () => {
    if (notInSupportMode) return <NotInSupportMode />
    if (loading && rows.length === 0) return <LoadingSpinner message={loadingMessage} />
    if (loading || loadingMore) return <LoadingSpinner size="small" fullScreen={false} />
    // The error stands below the rows, because this phone's waiting ones show in any case.
    if (error) return <ErrorState description={error} onRetry={refresh} />
    // Only visible if the next page failed to load: otherwise it loads before anybody scrolls here.
    if (hasMore) return <Button variant="ghost" label="عرض المزيد" onPress={() => loadMore?.()} />
    return rows.length === 0 && empty ? <EmptyState {...empty} /> : null
  }

  const scrolled = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
    setScrolledFilterKey(nativeEvent.contentOffset.y > headerHeight.current + 40 ? filterKey : null)

  return (
    <FlashList
      ref={scroller}
      data={lines}
      style={awaitsAnswer ? styles.outgoing : undefined}
      keyExtractor={(row) => row.id}
      getItemType={shapeOf}
      CellRendererComponent={ListCell}
      renderItem={({ item, index }) => line(item, index)}
      ItemSeparatorComponent={gapless ? undefined : Gap}
      ListHeaderComponent={
        header && (
          <View onLayout={({ nativeEvent }) => (headerHeight.current = nativeEvent.layout.height)}>
            {header}
          </View>
        )
      }
      ListFooterComponent={
        <>
          <View style={rows.length === 0 && empty && styles.instead}>{end()}</View>
          {footer}
        </>
      }
      contentContainerStyle={styles.content}
      keyboardShouldPersistTaps="handled"
      onEndReached={() => !showsLast && loadMore?.()}
      onEndReachedThreshold={1}
      // Cards grow when their numbers arrive, which must not move what people read further down. At
      // the top, the list may move: a new record appears there, and a form unfolds in the header.
      maintainVisibleContentPosition={{ disabled: scrolledFilterKey !== filterKey }}
      onScroll={scrolled}
      refreshControl={pullToReload}
    />
  )
}

const Gap = () => <View style={styles.gap} />

const styles = StyleSheet.create({
  content: { padding: 16 },
  outgoing: { opacity: 0.6 },
  busy: { opacity: 0.5, pointerEvents: 'none' },
  pair: { flexDirection: 'row', gap: 12 },
  cell: { flex: 1 },
  gap: { height: 12 },
  instead: { minHeight: 240 },
})
