import { useState } from 'react'
import { apiPut } from '@/lib/api'
import { defaultModules } from '@/lib/roles'
import {
  type ModuleEntry,
  readUserNavConfig,
  shareUserNavConfig,
  USER_NAV_PATH,
  type UserNavConfig,
  useUserNavConfig,
} from './user-nav-config'

/** The entries that an editor shows for one role: what is stored, then everything else as hidden. */
export function mergeRoleModules(
  stored: ModuleEntry[] | null | undefined,
  all: readonly string[],
  shown: readonly string[],
): ModuleEntry[] {
  if (!stored?.length) return all.map((id) => ({ id, visible: shown.includes(id) }))
  const mentioned = new Set(stored.map((entry) => entry.id))
  const rest = all.filter((id) => !mentioned.has(id))
  return [...stored, ...rest.map((id) => ({ id, visible: false }))]
}

const isSame = (some: unknown, other: unknown) => JSON.stringify(some) === JSON.stringify(other)

/**
 * The document with the roles that were edited here laid over it. Saving writes these roles alone,
 * over the document as it then stands, so that two people can edit different roles.
 */
export function useUserNavConfigAdmin() {
  const { config: stored, loaded, loading, reload } = useUserNavConfig()
  const [edited, setEdited] = useState<UserNavConfig>({})
  const [saving, setSaving] = useState(false)
  const config: UserNavConfig = { ...stored, ...edited }

  function setConfig(next: UserNavConfig) {
    const touched = Object.entries(next).filter(([role, entries]) => !isSame(entries, stored[role]))
    const removed = Object.keys(stored).filter((role) => !(role in next))
    setEdited({
      ...Object.fromEntries(touched),
      // A role without entries has its defaults, as one that is not mentioned.
      ...Object.fromEntries(removed.map((role) => [role, []])),
    })
  }

  async function save() {
    if (!loaded || saving) return false
    setSaving(true)
    try {
      const merged = { ...(await readUserNavConfig()), ...edited }
      await apiPut(USER_NAV_PATH, { config: merged }, { queue: false })
      setEdited((now) => (now === edited ? {} : now))
      void shareUserNavConfig(merged)
      return true
    } catch {
      return false
    } finally {
      setSaving(false)
    }
  }

  return {
    config,
    setConfig,
    loaded,
    loading,
    saving,
    save,
    reload: async () => {
      setEdited({})
      await reload()
    },
    resetRole: (role: string) => {
      const entries = defaultModules(role).map((id) => ({ id, visible: true }))
      setEdited((now) => ({ ...now, [role]: entries }))
    },
  }
}
