/** What the app needs to know when it runs against the local server of the same origin. */
export const localSettings = {
  LOCAL_BUILD: '1',
  EXPO_PUBLIC_API_URL: '/api',
  EXPO_PUBLIC_UPLOAD_URL: '/_api',
  EXPO_PUBLIC_PROJECT_URL: '/',
  EXPO_PUBLIC_ANON_KEY: 'local-development',
  EXPO_OFFLINE: '1',
  EXPO_NO_TELEMETRY: '1',
  LITE_TELEMETRY: '0',
}
