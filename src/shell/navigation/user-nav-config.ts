import { useEffect, useSyncExternalStore } from 'react'
import { subscribeToAccount } from '@/lib/account'
import { apiGet } from '@/lib/api'
import { subscribeToDataChanges } from '@/lib/data-changes'
import { defaultModules, type StoredRole } from '@/lib/roles'

export const USER_NAV_PATH = '/page-config/user_nav'

export type ModuleEntry = { id: string; visible?: boolean }

/** Which modules the people of a role see, in order. One document holds all roles. */
export type UserNavConfig = Record<string, ModuleEntry[]>

type State = {
  config: UserNavConfig | null
  loading: boolean
  /** A load has ended, with or without an answer. */
  settled: boolean
}

let state: State = { config: null, loading: false, settled: false }
/** Numbers the loads, so that the answer to an earlier one, or for another account, is dropped. */
let question = 0
let readers = 0
const listeners = new Set<() => void>()

function setState(next: Partial<State>) {
  state = { ...state, ...next }
  listeners.forEach((listener) => listener())
}

export const readUserNavConfig = async () =>
  (await apiGet<{ config?: UserNavConfig }>(USER_NAV_PATH)).config ?? {}

async function load() {
  const asked = ++question
  setState({ loading: true })
  // What was loaded before stays when this load fails; with nothing, roles have their defaults.
  const config = await readUserNavConfig().catch(() => state.config)
  if (asked === question) setState({ config, loading: false, settled: true })
}

/** Takes over what was just saved, and has the server confirm it. */
export function shareUserNavConfig(config: UserNavConfig) {
  setState({ config })
  return load()
}

/** Forgets the loaded document; whoever shows it loads it again. */
export function invalidateUserNavConfig() {
  question++
  setState({ config: null, loading: false, settled: false })
  if (readers > 0) void load()
}

subscribeToAccount(invalidateUserNavConfig)
// Also the sign that the connection is back: then what could not be loaded is asked for again.
subscribeToDataChanges(() => {
  if (readers > 0 && !state.config && !state.loading) void load()
})

function subscribe(listener: () => void) {
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
  }
}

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

const NOTHING_CONFIGURED: UserNavConfig = {}

export function useUserNavConfig() {
  const { config, loading, settled } = useSyncExternalStore(subscribe, () => state)

  useEffect(() => {
    readers++
    if (!state.config && !state.loading) void load()
    return () => {
      readers--
    }
  }, [])

  const map = config ?? NOTHING_CONFIGURED
  return {
    config: map,
    loading: loading || !settled,
    settled,
    /** Whether the document came: what failed to load can't be edited. */
    loaded: config !== null,
    reload: load,
    getModulesForRole: (role: StoredRole) => (role ? configuredModules(map, role) : null),
  }
}
