import { Redirect } from 'expo-router'
import { useAuth } from '@/lib/session'
import { BlankScreen } from './blank-screen'

/** Old links lead to the dashboard. The route guard sends on people who may not see it. */
export function TabsRedirect() {
  const { isLoading } = useAuth()
  return isLoading ? <BlankScreen /> : <TabsIndexRedirect />
}

export function TabsIndexRedirect() {
  const { isAuthenticated } = useAuth()
  return <Redirect href={isAuthenticated ? '/(app)/dashboard' : '/login'} />
}
