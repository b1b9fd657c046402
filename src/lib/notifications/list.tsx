import { createContext, use, type ReactNode } from 'react'
import type { AppNotification } from './notification'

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

const nothing: NotificationList = {
  notifications: [],
  unreadCount: 0,
  isLoading: false,
  error: null,
  markRead: async () => {},
  markAllRead: async () => {},
  deleteNotification: async () => {},
  refresh: async () => {},
}

const NotificationsContext = createContext(nothing)

export const useNotificationsContext = (): NotificationList => use(NotificationsContext)

export const useNotifications = (): NotificationList => nothing

/** Shares one list with the whole app; header and tab bar count from it. */
export function NotificationsProvider({ children }: { children: ReactNode }) {
  return <NotificationsContext value={useNotifications()}>{children}</NotificationsContext>
}
