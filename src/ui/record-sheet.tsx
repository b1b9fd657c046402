import { type ReactNode, useEffect } from 'react'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { emitDataChanged } from '@/lib/data-changes'
import { useInView } from '@/lib/records'
import { Colors } from './colors'
import { ErrorBoundary, ErrorFallback } from './error-boundary'
import type { FallbackProps } from './error-fallback'
import { ErrorState } from './error-state'
import { FailureLine } from './failure-line'
import type { IconName } from './icon'
import { IconButton } from './icon-button'
import { LoadingSpinner } from './loading-spinner'
import { PageSheet } from './page-sheet'
import { StatePanel } from './state-panel'
import { type Tab, TabBar, TabPanels } from './tab-host'
import { Text } from './text'

export type RecordAction = { icon: IconName; label: string; onPress: () => void; busy?: boolean }

type RecordSheetProps = {
  visible: boolean
  onClose: () => void
  title: string
  subtitle?: string
  /** The header's, for a record in a state that has a colour of its own. */
  color?: string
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
  onRetry?: () => void
  /** Says that the record is no longer there. What was shown of it stays, with what is being typed. */
  gone?: string | false
  /** Draws one tab. */
  children: (tab: string) => ReactNode
}

/** One record on a page of its own: its name, what can be done with it, and its tabs. */
export function RecordSheet({
  visible,
  onClose,
  title,
  subtitle,
  color,
  actions = [],
  summary,
  notice,
  tabs,
  selectedTab,
  onSelectTab,
  loadingMessage,
  error,
  onRetry,
  gone,
  children,
}: RecordSheetProps) {
  const close = () => {
    // The list under it may still have the record.
    if (gone) emitDataChanged()
    onClose()
  }
  const content = () => {
    if (loadingMessage) return <LoadingSpinner message={loadingMessage} />
    if (error && gone) return <StatePanel icon="archive" tone="danger" title={gone} />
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
      onClose={close}
      title={title}
      scrolls={false}
      header={
        <RecordHeader
          title={title}
          subtitle={subtitle}
          color={color}
          actions={actions}
          onClose={close}
        />
      }
    >
      {summary}
      <TabBar fill={tabs.length <= 3} tabs={tabs} selected={selectedTab} onSelect={onSelectTab} />
      {notice}
      {error ? null : (
        <FailureLine band icon="x" text={gone || null} hint="إغلاق" onRetry={close} />
      )}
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

type RecordHeaderProps = Pick<
  RecordSheetProps,
  'title' | 'subtitle' | 'color' | 'actions' | 'onClose'
>

function RecordHeader({ title, subtitle, color, actions = [], onClose }: RecordHeaderProps) {
  return (
    <View style={[styles.header, !!color && { backgroundColor: color }]}>
      <IconButton icon="x" size={22} color="headerForeground" label="إغلاق" onPress={onClose} />
      <View style={styles.title}>
        <Text
          weight="bold"
          size={16}
          color="headerForeground"
          numberOfLines={subtitle ? 1 : 2}
          accessibilityRole="header"
        >
          {title}
        </Text>
        {subtitle ? (
          <Text size={12} color="headerForeground">
            {subtitle}
          </Text>
        ) : null}
      </View>
      {actions.map(({ busy, ...action }) =>
        busy ? (
          <ActivityIndicator
            key={action.label}
            color={Colors.light.headerForeground}
            style={styles.busy}
          />
        ) : (
          <IconButton key={action.label} color="headerForeground" {...action} />
        ),
      )}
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
  busy: { width: 28 },
})
