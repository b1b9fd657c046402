import { useEffect, useEffectEvent, useState } from 'react'
import { apiPut } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { defaultModules, MODULE_LABELS } from '@/lib/roles'
import { ownChange, applyChange } from '@/lib/own-changes'
import {
  type ModuleEntry,
  readUserNavConfig,
  USER_NAV_PATH,
  type UserNavConfig,
  useUserNavConfig,
} from './user-nav-config'

/** A role's modules as the editor shows them: its own in their order, then all others as hidden. */
export function mergeRoleModules(config: UserNavConfig | undefined, role: string): ModuleEntry[] {
  const stored = config?.[role]
  const own = stored?.length ? stored : defaultEntries(role)
  const mentioned = new Set(own.map((entry) => entry.id))
  const rest = Object.keys(MODULE_LABELS).filter((id) => !mentioned.has(id))
  return [...own, ...rest.map((id) => ({ id, visible: false }))]
}

const defaultEntries = (role: string) => defaultModules(role).map((id) => ({ id, visible: true }))

/**
 * The stored document, with the roles that were edited since the editor opened. Saving applies only
 * the changes in these roles, to the document as it is then, so that two people can edit it.
 */
export function useUserNavConfigAdmin(isOpen: boolean) {
  const { data: stored, loading, refreshing, refresh } = useUserNavConfig()
  const [edited, setEdited] = useState<UserNavConfig>({})
  if (!isOpen && Object.keys(edited).length > 0) setEdited({})

  const reload = useEffectEvent(refresh)
  useEffect(() => {
    if (isOpen) void reload()
  }, [isOpen])

  const saving = useWrite(
    async () => {
      const latest = await readUserNavConfig()
      const changed = Object.entries(edited).map(([role, entries]) => {
        const [before, current] = [stored, latest].map((config) => mergeRoleModules(config, role))
        return [role, applyChange(ownChange(before, entries), current)]
      })
      const config = { ...latest, ...Object.fromEntries(changed) }
      await apiPut(USER_NAV_PATH, { config }, { queue: false })
      setEdited((now) => (now === edited ? {} : now))
    },
    { quiet: true },
  )
  const setRole = (role: string, entries: ModuleEntry[]) =>
    setEdited({ ...edited, [role]: entries })

  return {
    /** Undefined until it has been read, because people would edit the defaults instead. */
    config: stored && { ...stored, ...edited },
    loading: loading || refreshing,
    reload: refresh,
    setRole,
    resetRole: (role: string) => setRole(role, defaultEntries(role)),
    saving: saving.running,
    save: saving.run,
  }
}
