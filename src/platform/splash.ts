import * as SplashScreen from 'expo-splash-screen'

export const keepSplash = () => void SplashScreen.preventAutoHideAsync().catch(() => {})

export const hideSplash = () => void SplashScreen.hideAsync().catch(() => {})
