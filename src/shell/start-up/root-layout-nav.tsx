import { Stack } from 'expo-router'
import { useEffect } from 'react'
import { dlog } from '@/lib/log'
import { useAuth } from '@/lib/session'
import { StartUpSpinner } from './start-up-spinner'
import { useSplash } from './use-splash'

/** The screens, once it is known whether somebody is signed in. */
export function RootLayoutNav() {
  const { isLoading } = useAuth()
  useSplash(isLoading)
  useEffect(() => {
    if (isLoading) dlog('FULLSCREEN_LOADING_RENDERED', { reason: 'root_isLoading' })
  }, [isLoading])

  if (isLoading) return <StartUpSpinner />
  return <Stack screenOptions={{ headerShown: false, animation: 'none' }} />
}
