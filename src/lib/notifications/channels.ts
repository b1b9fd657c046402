import {
  createNoticeChannel,
  showNoticesInForeground,
  type NoticeChannel,
} from '@/platform/notifications'

/** The phone keeps a channel's settings from its first creation on; new settings need a new id. */
const CHANNELS: Record<string, NoticeChannel> = {
  'tarvio-default-v2': {
    name: 'إشعارات ترفيو',
    importance: 'high',
    vibrationPattern: [0, 250, 250, 250],
    lightColor: '#2D6A4F',
    bypassDoNotDisturb: false,
  },
  'tarvio-urgent-v2': {
    name: 'إشعارات عاجلة',
    importance: 'max',
    vibrationPattern: [0, 400, 250, 400],
    lightColor: '#dc2626',
    bypassDoNotDisturb: true,
  },
}

export async function createNoticeChannels() {
  await Promise.all(
    Object.entries(CHANNELS).map(([id, channel]) => createNoticeChannel(id, channel)),
  )
}

/** Run at every start of the app, before a notice can come. Neither step's failure stops the other. */
export async function setupNotificationHandler() {
  await Promise.allSettled([showNoticesInForeground(), createNoticeChannels()])
}
