import * as SplashScreen from 'expo-splash-screen'

export const keepSplash = () => void SplashScreen.preventAutoHideAsync().catch(() => {})

/** Resolves when the screen behind it can be seen. */
export const hideSplash = (): Promise<void> => SplashScreen.hideAsync().catch(() => {})
