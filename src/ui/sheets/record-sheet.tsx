import { type ReactNode, useEffect } from 'react'
import { ActivityIndicator, StyleSheet } from 'react-native'
import { emitDataChanged } from '@/lib/async/data-changes'
import { useInView } from '@/lib/records'
import { Colors } from '../colors'
import { ErrorBoundary, ErrorFallback } from '../states/error-boundary'
import type { FallbackProps } from '../states/error-fallback'
import { ErrorState } from '../states/error-state'
import { FailureLine } from '../states/failure-line'
import type { IconName } from '../icon'
import { IconButton } from '../icon-button'
import { LoadingSpinner } from '../states/loading-spinner'
import { PageSheet } from './page-sheet'
import { StatePanel } from '../states/state-panel'
import { type Tab, TabBar, TabPanels } from '../bars/tab-host'

export type RecordAction = { icon: IconName; label: string; onPress: () => void; busy?: boolean }

type RecordSheetProps = {
  visible: boolean
  onClose: () => void
  title: string
  subtitle?: string
  /** The header's colour, for records whose status has one. */
  color?: string
  actions?: RecordAction[]
  /** Shown above the tab bar, for every tab. */
  summary?: ReactNode
  /** Shown between the tab bar and the tab. */
  notice?: ReactNode
  tabs: readonly Tab[]
  selectedTab: string
  onSelectTab: (id: string) => void
  /** Set until there is something to show. */
  loadingMessage?: string | null
  error?: string | null
  onRetry?: () => void
  /** Says that the record no longer exists. What was read and typed before stays on the sheet. */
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
  color = 'headerBackground',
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
    // Reads the list under the sheet again, which may still show the record.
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
      subtitle={subtitle}
      tone={color}
      scrolls={false}
      action={actions.map(({ busy, ...action }) =>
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

const styles = StyleSheet.create({ busy: { width: 28 } })
