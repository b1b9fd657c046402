import { type ReactNode, useEffect } from 'react'
import { StyleSheet, View } from 'react-native'
import { useInView } from '@/lib/records'
import { Colors } from './colors'
import { ErrorBoundary, ErrorFallback } from './error-boundary'
import type { FallbackProps } from './error-fallback'
import { ErrorState } from './error-state'
import type { IconName } from './icon'
import { IconButton } from './icon-button'
import { LoadingSpinner } from './loading-spinner'
import { PageSheet } from './page-sheet'
import { type Tab, TabBar, TabPanels } from './tab-host'
import { Text } from './text'

export type RecordAction = { icon: IconName; label: string; onPress: () => void }

type RecordSheetProps = {
  visible: boolean
  onClose: () => void
  title: string
  actions?: RecordAction[]
  /** What is good to know on every tab; stands above the tab bar. */
  summary?: ReactNode
  /** Stands between the tab bar and the tab. */
  notice?: ReactNode
  tabs: readonly Tab[]
  selectedTab: string
  onSelectTab: (id: string) => void
  /** Set until there is something to show. */
  loadingMessage?: string | null
  error?: string | null
  onRetry: () => void
  /** Draws one tab. */
  children: (tab: string) => ReactNode
}

/** One record on a page of its own: its name, what can be done with it, and its tabs. */
export function RecordSheet({
  visible,
  onClose,
  title,
  actions = [],
  summary,
  notice,
  tabs,
  selectedTab,
  onSelectTab,
  loadingMessage,
  error,
  onRetry,
  children,
}: RecordSheetProps) {
  const content = () => {
    if (loadingMessage) return <LoadingSpinner message={loadingMessage} />
    if (error) return <ErrorState description={error} onRetry={onRetry} />
    return (
      <TabPanels selected={selectedTab}>
        {(tab) => <ErrorBoundary FallbackComponent={TabFallback}>{children(tab)}</ErrorBoundary>}
      </TabPanels>
    )
  }
  return (
    <PageSheet
      visible={visible}
      onClose={onClose}
      title={title}
      scrolls={false}
      header={<RecordHeader title={title} actions={actions} onClose={onClose} />}
    >
      {summary}
      <TabBar tabs={tabs} selected={selectedTab} onSelect={onSelectTab} />
      {notice}
      {content()}
    </PageSheet>
  )
}

/** A tab that failed gets a fresh start when somebody comes back to it. */
function TabFallback(props: FallbackProps) {
  const inView = useInView()
  const { resetError } = props
  useEffect(() => (inView ? undefined : resetError), [inView, resetError])
  return <ErrorFallback {...props} />
}

type RecordHeaderProps = Required<Pick<RecordSheetProps, 'title' | 'actions' | 'onClose'>>

function RecordHeader({ title, actions, onClose }: RecordHeaderProps) {
  return (
    <View style={styles.header}>
      <IconButton icon="x" size={22} color="headerForeground" label="إغلاق" onPress={onClose} />
      <Text
        weight="bold"
        size={16}
        color="headerForeground"
        numberOfLines={2}
        accessibilityRole="header"
        style={styles.title}
      >
        {title}
      </Text>
      {actions.map((action) => (
        <IconButton key={action.label} color="headerForeground" {...action} />
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    paddingHorizontal: 16,
    paddingVertical: 4,
    backgroundColor: Colors.light.headerBackground,
  },
  title: { flex: 1 },
})
