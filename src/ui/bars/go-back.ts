import { router } from 'expo-router'

/** To the screen before; a screen opened by its address alone has none. */
export const goBack = () => (router.canGoBack() ? router.back() : router.replace('/'))
