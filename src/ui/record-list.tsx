import { FlashList, type FlashListRef } from '@shopify/flash-list'
import { type ComponentProps, type ReactElement, type Ref, useRef, useState } from 'react'
import { RefreshControl, StyleSheet, View } from 'react-native'
import { reloadInView } from '@/lib/records'
import { Button } from './button'
import { Colors } from './colors'
import { EmptyState } from './empty-state'
import { ErrorState } from './error-state'
import { LoadingSpinner } from './loading-spinner'
import { NotInSupportMode } from './not-in-support-mode'

type RecordListProps<Row> = {
  /** What `useRecordList` gives, or as much of it as there is. */
  list: {
    rows: readonly Row[]
    loading?: boolean
    error?: string | null
    refresh?: () => unknown
    loadMore?: () => unknown
    loadingMore?: boolean
    hasMore?: boolean
    notInSupportMode?: boolean
  }
  loadingMessage?: string
  /** Null where the header already tells all there is. */
  empty: ComponentProps<typeof EmptyState> | null
  /** Scrolls with the cards, and stays while there are none. */
  header?: ReactElement
  footer?: ReactElement
  /** A card is used again for other rows: what it holds of its own, it keeps by its row's id. */
  card: (row: Row, index: number) => ReactElement
  /** Tells apart rows whose cards look very different. */
  shapeOf?: (row: Row) => string
  ref?: Ref<FlashListRef<Row>>
}

/**
 * Records as cards, further ones coming by scrolling; or why there are none. With a key that names
 * the question which it answers, another question starts at the top.
 */
export function RecordList<Row extends { id: string }>({
  list: { rows, loading, error, refresh, loadMore, loadingMore, hasMore, notInSupportMode },
  loadingMessage,
  empty,
  header,
  footer,
  card,
  shapeOf,
  ref,
}: RecordListProps<Row>) {
  const [pulled, setPulled] = useState(false)
  const [scrolled, setScrolled] = useState(false)
  const headerHeight = useRef(0)

  const pull = () => {
    setPulled(true)
    void reloadInView().finally(() => setPulled(false))
  }

  const end = () => {
    if (notInSupportMode) return <NotInSupportMode />
    if (loading && rows.length === 0) return <LoadingSpinner message={loadingMessage} />
    if (loading || loadingMore) return <LoadingSpinner size="small" fullScreen={false} />
    // Rows that wait on this phone stand above it: they show also when the others could not be read.
    if (error) return <ErrorState description={error} onRetry={refresh} />
    // In reach only when the next page could not be loaded: this is not the last row.
    if (hasMore) return <Button variant="ghost" label="عرض المزيد" onPress={() => loadMore?.()} />
    return rows.length === 0 && empty ? <EmptyState {...empty} /> : null
  }

  return (
    <FlashList
      ref={ref}
      data={rows}
      keyExtractor={(row) => row.id}
      getItemType={shapeOf}
      renderItem={({ item, index }) => card(item, index)}
      ItemSeparatorComponent={Gap}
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
      onEndReached={() => loadMore?.()}
      onEndReachedThreshold={1}
      // Cards grow when their figures arrive, which must not move what is being read; yet a new
      // record comes into view at the top, and a form in the header unfolds downwards.
      maintainVisibleContentPosition={{ disabled: !scrolled }}
      onScroll={({ nativeEvent }) =>
        setScrolled(nativeEvent.contentOffset.y > headerHeight.current + 40)
      }
      refreshControl={
        <RefreshControl refreshing={pulled} onRefresh={pull} colors={[Colors.light.primary]} />
      }
    />
  )
}

const Gap = () => <View style={styles.gap} />

const styles = StyleSheet.create({
  content: { padding: 16 },
  gap: { height: 12 },
  instead: { minHeight: 240 },
})
