import { router } from 'expo-router'

/** Goes to the previous screen; or home, if this one was opened by its address. */
export const goBack = () => (router.canGoBack() ? router.back() : router.replace('/'))
