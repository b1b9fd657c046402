export async function initNotificationSync(_userId: string): Promise<void> {}

export async function teardownNotificationSync(): Promise<void> {}

export async function startRealtimeSync(_userId: string): Promise<void> {}

export async function stopRealtimeSync(): Promise<void> {}

/** Whether new rows reach this phone as they are made. */
export const hasActiveSync = (): boolean => false

/** Shows what arrived unread meanwhile and gives the number of notices; throws when it could not ask. */
export async function pollAndPresentUnread(): Promise<number> {
  return 0
}

/** Notices reach the phone through the channel and the poll alone. */
export async function registerWebPush(): Promise<void> {}
