export { AuthProvider } from './auth-provider'
export type { Profile } from './profile'
export { useAuth } from './session-context'
