import { FlashList } from '@shopify/flash-list'
import { type ReactElement, useState } from 'react'
import { RefreshControl, StyleSheet, View } from 'react-native'
import { reloadInView } from '@/lib/records'
import { Button } from '@/ui/button'
import { Colors } from '@/ui/colors'
import { EmptyState } from '@/ui/empty-state'
import { ErrorState } from '@/ui/error-state'
import type { IconName } from '@/ui/icon'
import { LoadingSpinner } from '@/ui/loading-spinner'
import type { ListedFarm } from '../records/farm'
import type { useFarms } from '../records/use-farms'

type FarmListProps = {
  list: Pick<
    ReturnType<typeof useFarms>,
    'farms' | 'loading' | 'error' | 'refresh' | 'loadMore' | 'loadingMore' | 'hasMore'
  >
  loadingMessage: string
  empty: { icon: IconName; title: string; description: string }
  /** Offered when the list is empty. */
  onAdd?: () => void
  header?: ReactElement
  card: (farm: ListedFarm) => ReactElement
}

/**
 * Farms as cards, further ones coming by scrolling; or why there are none. Its key names the
 * question that it answers, so that another one starts at the top.
 */
export function FarmList({ list, loadingMessage, empty, onAdd, header, card }: FarmListProps) {
  const [pulled, setPulled] = useState(false)
  const [scrolled, setScrolled] = useState(false)
  const { farms, loading, error, refresh, loadMore, loadingMore, hasMore } = list

  if (farms.length === 0 && loading) return <LoadingSpinner message={loadingMessage} />
  const retry =
    error === null ? null : <ErrorState description={error} onRetry={() => void refresh()} />
  if (farms.length === 0 && retry) return retry

  const pull = () => {
    setPulled(true)
    void reloadInView().finally(() => setPulled(false))
  }
  return (
    <FlashList
      data={farms}
      keyExtractor={(farm) => farm.id}
      getItemType={(farm) => farm.flow_type}
      renderItem={({ item }) => card(item)}
      ItemSeparatorComponent={Gap}
      ListHeaderComponent={header}
      ListEmptyComponent={
        <EmptyState {...empty} actionLabel={onAdd && 'إضافة مزرعة'} onAction={onAdd} />
      }
      ListFooterComponent={
        loading || loadingMore ? (
          <LoadingSpinner size="small" fullScreen={false} />
        ) : hasMore ? (
          // In reach only when the next page could not be loaded: this is not the last farm.
          <Button variant="ghost" label="عرض المزيد" onPress={() => void loadMore()} />
        ) : (
          // Farms that wait on this phone show also when the others could not be loaded.
          retry
        )
      }
      contentContainerStyle={styles.content}
      onEndReached={() => void loadMore()}
      onEndReachedThreshold={1}
      // Cards grow when their phases arrive, which must not move what is being read; yet a new farm
      // comes into view at the top.
      maintainVisibleContentPosition={{ disabled: !scrolled }}
      onScroll={({ nativeEvent }) => setScrolled(nativeEvent.contentOffset.y > 40)}
      refreshControl={
        <RefreshControl refreshing={pulled} onRefresh={pull} colors={[Colors.light.primary]} />
      }
    />
  )
}

const Gap = () => <View style={styles.gap} />

const styles = StyleSheet.create({ content: { padding: 16 }, gap: { height: 12 } })
