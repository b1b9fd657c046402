import { Stack } from 'expo-router'
import { useEffect, useState } from 'react'
import { dlog } from '@/lib/log'
import { useAuth } from '@/lib/session'
import { loadSignedInArea } from '../signed-in/app-layout'
import { StartUpSpinner } from './start-up-spinner'
import { useSplash } from './use-splash'

/** Shows the screens once it is known whether somebody is signed in, and their area is loaded. */
export function RootLayoutNav() {
  const { isLoading, isAuthenticated } = useAuth()
  const [isReady, setReady] = useState(false)
  const isBusy = isLoading || !isReady
  useSplash(isBusy)
  useEffect(() => {
    if (isLoading) dlog('FULLSCREEN_LOADING_RENDERED', { reason: 'root_isLoading' })
  }, [isLoading])

  // Before the signed-in area is loaded, the router would take the address of one of its screens
  // for that of another, and a page that is reloaded would open the wrong one.
  if (!isLoading && !isAuthenticated && !isReady) setReady(true)
  useEffect(() => {
    if (isLoading || !isAuthenticated) return
    const finish = () => setReady(true)
    loadSignedInArea().then(finish, finish)
  }, [isLoading, isAuthenticated])

  if (isBusy) return <StartUpSpinner />
  return <Stack screenOptions={{ headerShown: false, animation: 'none' }} />
}
