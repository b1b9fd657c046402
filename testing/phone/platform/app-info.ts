/**
 * Fixed values that describe the app: two versions and a flag.
 */
export const appVersion: string | null = '1.5.4'
export const runtimeVersion: string | null = '1.5.4'
export const isDevelopmentHost: boolean = false
