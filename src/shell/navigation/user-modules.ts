import { defaultModules, type StoredRole } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { configuredModules, useUserNavConfig } from './user-nav-config'

/** A person's own list decides the order and adds modules; it takes none of the role's away. */
export function withRoleDefaults(customModules: readonly string[], role: StoredRole) {
  const missing = defaultModules(role).filter((id) => !customModules.includes(id))
  return missing.length ? [...customModules, ...missing] : customModules
}

/**
 * `modules` are what the signed-in person may open, in order; null or empty: the role's defaults.
 * `known` is false while the configuration that decides it is loading.
 */
export function useUserModules() {
  const { profile, role } = useAuth()
  const { data: config = {}, loading, refreshing } = useUserNavConfig()
  const customModules = profile?.custom_modules
  return customModules
    ? { modules: withRoleDefaults(customModules, role), known: true }
    : { modules: configuredModules(config, role ?? ''), known: !loading && !refreshing }
}
