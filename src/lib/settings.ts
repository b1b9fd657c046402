/** In the browser a setting that is only a path gets the origin of the page. */
function address(setting: string | undefined) {
  const value = (setting ?? '').replace(/\/+$/, '')
  const isPath = value === '' || value.startsWith('/')
  return isPath && typeof window !== 'undefined' && window.location
    ? window.location.origin + value
    : value
}

/** The build's settings; `build-settings.ts` refuses a build where one is missing or malformed. */
export const settings = {
  apiUrl: address(process.env.EXPO_PUBLIC_API_URL),
  uploadUrl: address(process.env.EXPO_PUBLIC_UPLOAD_URL),
  projectUrl: address(process.env.EXPO_PUBLIC_PROJECT_URL),
  anonKey: process.env.EXPO_PUBLIC_ANON_KEY ?? '',
}
