/*
 * Gives the app one shared list of the signed-in person's notifications through a context. The
 * provider makes a list for the current user id, renders from its store and reloads it when data
 * changes, a notice arrives, a reload in view runs or the app returns to the foreground.
 * Components read the result, with the unread count worked out at each render, and call its
 * actions.
 */
import {
  createContext,
  use,
  useEffect,
  useState,
  useSyncExternalStore,
  type ReactNode,
} from 'react'
import { subscribeToDataChanges } from '../async/data-changes'
import { joinReloadInView } from '@/lib/records'
import { watchForeground } from '../async/foreground'
import { useAuth } from '@/lib/session'
import { subscribeToArrivals } from './delivery'
import type { AppNotification } from './notification'
import { createNotificationList } from './notification-list'

export type { AppNotification }

type NotificationList = {
  notifications: AppNotification[]
  unreadCount: number
  isLoading: boolean
  error: string | null
  markRead(id: string): Promise<void>
  markAllRead(): Promise<void>
  deleteNotification(id: string): Promise<void>
  refresh(): Promise<void>
}

/**
 * Outside the provider a component gets an empty list, and its actions do nothing.
 */
const NotificationsContext = createContext<NotificationList>({
  notifications: [],
  unreadCount: 0,
  isLoading: false,
  error: null,
  markRead: async () => {},
  markAllRead: async () => {},
  deleteNotification: async () => {},
  refresh: async () => {},
})

/** The list that the whole app shares; header and tab bar count its unread ones. */
export const useNotificationsContext = (): NotificationList => use(NotificationsContext)

/** The signed-in person's notifications. */
function useNotifications(): NotificationList {
  const userId = useAuth().user?.id ?? null
  const [list, setList] = useState(() => createNotificationList(userId))
  // Set during rendering, not in an effect: React renders again with the new list before it goes
  // on to the children, so they don't get the previous person's notifications.
  if (list.userId !== userId) setList(createNotificationList(userId))
  const { notifications, isLoading, error } = useSyncExternalStore(
    list.subscribe,
    list.get,
    list.get,
  )

  // Depends on the list alone, so a change of user stops the old list's subscriptions before the
  // new one loads and subscribes.
  useEffect(() => {
    void list.refresh()
    // New ones may have come, or some have been read on another phone.
    const stops = [
      subscribeToDataChanges,
      subscribeToArrivals,
      joinReloadInView,
      watchForeground,
    ].map((subscribe) => subscribe(list.refresh))
    // Each subscribe function returns what ends it; without these calls a replaced list would go
    // on reloading.
    return () => stops.forEach((stop) => stop())
  }, [list])

  return {
    notifications,
    unreadCount: notifications.filter(({ read_at }) => !read_at).length,
    isLoading,
    error,
    markRead: list.markRead,
    markAllRead: list.markAllRead,
    deleteNotification: list.deleteNotification,
    refresh: list.refresh,
  }
}

export function NotificationsProvider({ children }: { children: ReactNode }) {
  // The hook is called here and not in each consumer, since every call would make its own list
  // with its own subscriptions.
  return <NotificationsContext value={useNotifications()}>{children}</NotificationsContext>
}
