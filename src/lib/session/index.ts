export { AuthProvider } from './auth-provider'
export type { Profile } from './profile'
export { useAuth, type SessionContext, type SignOutRequest } from './session-context'
