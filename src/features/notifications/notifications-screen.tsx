/*
 * Lists the notifications and handles taps on them. The rows and the actions come from the shared
 * notifications context, so the screen keeps no copy. For each row, the type and the user's role
 * give a route, which settles both how the row looks and whether a tap navigates. Loading and
 * failure are shown in the list while it is empty, and around it once there are rows.
 */
import { router } from 'expo-router'
import { ActivityIndicator, StyleSheet } from 'react-native'
import { leftToRight } from '@/lib/text/left-to-right'
import { type AppNotification, useNotificationsContext } from '@/lib/notifications/list'
import { useOnComingIntoView } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { Button } from '@/ui/button'
import { Colors } from '@/ui/colors'
import { FailureLine } from '@/ui/states/failure-line'
import { formatBadgeCount } from '@/ui/format'
import { IconButton } from '@/ui/icon-button'
import { Screen } from '@/ui/layout'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { Text } from '@/ui/text'
import { NotificationRow } from './notification-row'
import { LIST_ROUTE, resolveRoute } from './notification-type'

export function NotificationsScreen() {
  const { role } = useAuth()
  // `writes` collects the remaining members of the context, of which `markRead`, `markAllRead` and
  // `deleteNotification` are used below.
  const { notifications, unreadCount, isLoading, error, refresh, ...writes } =
    useNotificationsContext()
  // Skips the refresh while a load is already running, so that coming into view does not start a
  // second one.
  useOnComingIntoView(() => isLoading || refresh())
  const unread = leftToRight(formatBadgeCount(unreadCount))
  // Decides who reports loading and failure. With no rows, `RecordList` gets both and fills the
  // page. With rows, it gets neither: the header swaps its refresh button for a spinner, and a
  // line above the list shows the error while the old rows stay readable.
  const isEmpty = notifications.length === 0
  const title = (
    <>
      الإشعارات
      {unreadCount > 0 ? (
        <Text weight="bold" size={16} color="primary">{` (${unread})`}</Text>
      ) : null}
    </>
  )

  const row = (notification: AppNotification) => {
    const target = resolveRoute(notification.type, role)
    const opensScreen = target !== LIST_ROUTE
    // A delayed task is a general one, a new task is care on a farm: each has its own tab.
    const ownTab = notification.type === 'task_delayed' ? 'general' : 'farms'
    // Only `my-tasks` takes a tab. A delayed task opens `/(app)/my-tasks?tab=general` for an
    // employee, but plain `/(app)/tasks` for an admin, whose route was already changed by
    // `resolveRoute`.
    const way = target === '/(app)/my-tasks' ? (`${target}?tab=${ownTab}` as const) : target
    return (
      <NotificationRow
        notification={notification}
        opensScreen={opensScreen}
        onPress={() => {
          // Every tap marks the notification as read, even one that opens nothing. The write is
          // not awaited, so navigation does not wait for the server.
          void writes.markRead(notification.id)
          if (opensScreen) router.push(way)
        }}
        onDelete={() => void writes.deleteNotification(notification.id)}
      />
    )
  }

  return (
    <Screen>
      <ScreenTitle title={title}>
        {unreadCount > 0 ? (
          <Button
            variant="ghost"
            size="sm"
            label="تحديد الكل كمقروء"
            onPress={() => void writes.markAllRead()}
          />
        ) : null}
        {isLoading && !isEmpty ? (
          <ActivityIndicator color={Colors.light.primary} style={styles.reloading} />
        ) : (
          <IconButton icon="refresh-cw" label="تحديث الإشعارات" onPress={() => void refresh()} />
        )}
      </ScreenTitle>
      {isEmpty ? null : <FailureLine band text={error} onRetry={refresh} />}
      <RecordList
        list={{ rows: notifications, ...(isEmpty && { loading: isLoading, error, refresh }) }}
        empty={{
          icon: 'bell',
          title: 'لا توجد إشعارات',
          description: 'ستظهر هنا جميع الإشعارات المتعلقة بعملك ومهامك',
        }}
        card={row}
      />
    </Screen>
  )
}

const styles = StyleSheet.create({
  reloading: { width: 28 },
})
