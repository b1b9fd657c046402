import { Stack } from 'expo-router'
import { useEffect, useState } from 'react'
import { dlog } from '@/lib/log'
import { useAuth } from '@/lib/session'
import { loadSignedInArea } from '../signed-in/app-layout'
import { StartUpSpinner } from './start-up-spinner'
import { useSplash } from './use-splash'

/** The screens, once it is known whether somebody is signed in, and their area is there. */
export function RootLayoutNav() {
  const { isLoading, isAuthenticated } = useAuth()
  const [isOpen, setOpen] = useState(false)
  const isBusy = isLoading || !isOpen
  useSplash(isBusy)
  useEffect(() => {
    if (isLoading) dlog('FULLSCREEN_LOADING_RENDERED', { reason: 'root_isLoading' })
  }, [isLoading])

  // Without its screens the router would take the address of a signed-in person's screen for that of
  // another, and whoever reloads the page in that moment would land there.
  if (!isLoading && !isAuthenticated && !isOpen) setOpen(true)
  useEffect(() => {
    if (isLoading || !isAuthenticated) return
    const open = () => setOpen(true)
    loadSignedInArea().then(open, open)
  }, [isLoading, isAuthenticated])

  if (isBusy) return <StartUpSpinner />
  return <Stack screenOptions={{ headerShown: false, animation: 'none' }} />
}
