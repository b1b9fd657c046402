import type { Notice, NoticeChannel, PermissionStatus } from './notifications'

export type { Notice, NoticeChannel, PermissionStatus }

/** The browser shows no notices of its own; the list in the app shows them all. */
export const readNoticePermission = async (): Promise<PermissionStatus> => 'denied'

export const requestNoticePermission = async (): Promise<PermissionStatus> => 'denied'

export async function showNoticesInForeground() {}

export async function createNoticeChannel(_id: string, _channel: NoticeChannel) {}

export async function deleteNoticeChannel(_id: string) {}

export async function showNotice(_notice: Notice) {}
