/*
 * Grants notice permission without asking, and records notices and channels in memory for tests to
 * read. The records are plain module state, so they begin empty whenever the module is loaded
 * anew.
 */
import type { Notice, NoticeChannel, PermissionStatus } from '../../../src/platform/notifications'

export type { Notice, NoticeChannel, PermissionStatus }

/** The notices shown so far, oldest first. */
export const shownNotices: Notice[] = []
export const channels = new Map<string, NoticeChannel>()

export const readNoticePermission = async (): Promise<PermissionStatus> => 'granted'
export const requestNoticePermission = async (): Promise<PermissionStatus> => 'granted'
export async function showNoticesInForeground() {}
/**
 * Creating a channel again under the same id replaces it.
 */
export const createNoticeChannel = async (id: string, channel: NoticeChannel) =>
  void channels.set(id, channel)
export const deleteNoticeChannel = async (id: string) => void channels.delete(id)
export const showNotice = async (notice: Notice) => void shownNotices.push(notice)
