import * as Notifications from 'expo-notifications'

export type PermissionStatus = 'granted' | 'denied' | 'undetermined'

export type NoticeChannel = {
  name: string
  importance: 'high' | 'max'
  vibrationPattern: number[]
  lightColor: string
  bypassDoNotDisturb: boolean
}

export type Notice = { title: string; body: string; data: Record<string, unknown> }

export const readNoticePermission = async (): Promise<PermissionStatus> =>
  (await Notifications.getPermissionsAsync()).status

export const requestNoticePermission = async (): Promise<PermissionStatus> =>
  (await Notifications.requestPermissionsAsync()).status

/** Notices that arrive while the app is open are shown all the same, with sound and badge. */
export function showNoticesInForeground() {
  Notifications.setNotificationHandler({
    handleNotification: async () => ({
      shouldShowBanner: true,
      shouldShowList: true,
      shouldPlaySound: true,
      shouldSetBadge: true,
    }),
  })
}

export async function createNoticeChannel(id: string, channel: NoticeChannel) {
  await Notifications.setNotificationChannelAsync(id, {
    name: channel.name,
    importance: Notifications.AndroidImportance[channel.importance === 'max' ? 'MAX' : 'HIGH'],
    vibrationPattern: channel.vibrationPattern,
    lightColor: channel.lightColor,
    bypassDnd: channel.bypassDoNotDisturb,
    sound: 'default',
    enableVibrate: true,
    enableLights: true,
    showBadge: true,
    lockscreenVisibility: Notifications.AndroidNotificationVisibility.PUBLIC,
  })
}

export async function deleteNoticeChannel(id: string) {
  await Notifications.deleteNotificationChannelAsync(id)
}

export async function showNotice({ title, body, data }: Notice) {
  await Notifications.scheduleNotificationAsync({
    content: { title, body, data, sound: 'default' },
    trigger: null,
  })
}
