/*
 * Chooses the first route from the state of the session. The order of the checks matters: while
 * the session loads, neither of the other answers is used.
 */
import { Redirect } from 'expo-router'
import { useAuth } from '@/lib/session'
import { entryRoute } from '../navigation/landing-routes'
import { ProfileGuard } from '../start-up/profile-guard'
import { StartUpSpinner } from '../start-up/start-up-spinner'
import { BlankScreen } from './blank-screen'

/** Opens the login form, or the first screen of the person's role. */
export function IndexScreen() {
  const { isLoading, isAuthenticated, role } = useAuth()
  if (isLoading) return <BlankScreen />
  if (!isAuthenticated) return <Redirect href="/login" />
  if (role) return <Redirect href={entryRoute(role)} />
  // Signed in, but without a role there is no route to choose yet.
  return (
    <ProfileGuard>
      <StartUpSpinner message="جارٍ تحميل بياناتك…" />
    </ProfileGuard>
  )
}
