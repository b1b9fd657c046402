export type PermissionStatus = 'granted' | 'denied' | 'undetermined'

export type NoticeChannel = {
  name: string
  importance: 'high' | 'max'
  vibrationPattern: number[]
  lightColor: string
  bypassDoNotDisturb: boolean
}

/** A notification as the phone itself shows it. */
export type Notice = { title: string; body: string; data: Record<string, unknown> }

/** Loaded at first use, because in Expo Go the package fails as soon as it loads. */
const loadNotifications = () => import('expo-notifications')

export async function readNoticePermission(): Promise<PermissionStatus> {
  const { getPermissionsAsync } = await loadNotifications()
  return (await getPermissionsAsync()).status
}

export async function requestNoticePermission(): Promise<PermissionStatus> {
  const { requestPermissionsAsync } = await loadNotifications()
  return (await requestPermissionsAsync()).status
}

/** Notices that arrive while the app is open are shown all the same, with sound and badge. */
export async function showNoticesInForeground() {
  const { setNotificationHandler } = await loadNotifications()
  setNotificationHandler({
    handleNotification: async () => ({
      shouldShowBanner: true,
      shouldShowList: true,
      shouldPlaySound: true,
      shouldSetBadge: true,
    }),
  })
}

export async function createNoticeChannel(id: string, channel: NoticeChannel) {
  const { AndroidImportance, AndroidNotificationVisibility, setNotificationChannelAsync } =
    await loadNotifications()
  await setNotificationChannelAsync(id, {
    name: channel.name,
    importance: channel.importance === 'max' ? AndroidImportance.MAX : AndroidImportance.HIGH,
    vibrationPattern: channel.vibrationPattern,
    lightColor: channel.lightColor,
    bypassDnd: channel.bypassDoNotDisturb,
    // No `sound`: any text there names a file, and without one the phone plays its own.
    enableVibrate: true,
    enableLights: true,
    showBadge: true,
    lockscreenVisibility: AndroidNotificationVisibility.PUBLIC,
  })
}

export async function deleteNoticeChannel(id: string) {
  const { deleteNotificationChannelAsync } = await loadNotifications()
  await deleteNotificationChannelAsync(id)
}

export async function showNotice({ title, body, data }: Notice) {
  const { scheduleNotificationAsync } = await loadNotifications()
  await scheduleNotificationAsync({
    content: { title, body, data, sound: 'default' },
    trigger: null,
  })
}
