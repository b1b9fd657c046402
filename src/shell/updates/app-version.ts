/*
 * Supplies the app's version, falling back to a fixed one.
 */
import { appVersion } from '@/platform/app-info'

export const APP_VERSION = appVersion ?? '1.5.4'
export const APP_VERSION_LABEL = `v${APP_VERSION}`
