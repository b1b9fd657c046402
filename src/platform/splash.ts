import * as SplashScreen from 'expo-splash-screen'

export const keepSplash = () => void SplashScreen.preventAutoHideAsync().catch(() => {})

export const hideSplash = () => void SplashScreen.hideAsync().catch(() => {})

/** Hides the splash screen once the running work is done; returns how to call that off. */
export function hideSplashWhenIdle() {
  const request = requestIdleCallback(hideSplash)
  return () => cancelIdleCallback(request)
}
