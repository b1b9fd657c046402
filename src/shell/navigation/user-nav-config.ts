import { apiGet } from '@/lib/api'
import { useRecord, WEEK } from '@/lib/records'
import { defaultModules } from '@/lib/roles'

export const USER_NAV_PATH = '/page-config/user_nav'

export type ModuleEntry = { id: string; visible?: boolean }

/** Which modules the people of a role see, in order. One document holds all roles. */
export type UserNavConfig = Record<string, ModuleEntry[]>

export const readUserNavConfig = async () =>
  (await apiGet<{ config?: UserNavConfig }>(USER_NAV_PATH)).config ?? {}

export const useUserNavConfig = () =>
  useRecord({
    key: ['user-nav-config'],
    read: readUserNavConfig,
    offlineCopy: { key: 'user_nav_config', seconds: WEEK },
    noReloadAfterWrites: true,
    applyWrite: (config, { path, body }) =>
      path === USER_NAV_PATH ? (body as { config: UserNavConfig }).config : config,
  })

/**
 * The modules configured for a role: the visible ones in their order, then the role's defaults that
 * the configuration does not mention. Null when nothing is configured for the role.
 */
export function configuredModules(config: UserNavConfig, role: string) {
  const entries = Object.hasOwn(config, role) ? config[role] : undefined
  if (!entries?.length) return null
  const mentioned = new Set(entries.map((entry) => entry.id))
  return [
    ...entries.filter((entry) => entry.visible).map((entry) => entry.id),
    ...defaultModules(role).filter((id) => !mentioned.has(id)),
  ]
}
