import { useEffect, useEffectEvent, useState } from 'react'
import { apiPut } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { defaultModules, MODULE_LABELS, type Role } from '@/lib/roles'
import { ownChange, valueOver } from '@/lib/own-changes'
import {
  type ModuleEntry,
  readUserNavConfig,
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

const allEntries = (role: string, config: UserNavConfig | undefined) =>
  mergeRoleModules(config?.[role], Object.keys(MODULE_LABELS), defaultModules(role as Role))

/**
 * The document with the roles that were edited here laid over it; each opening begins with what is
 * stored. Saving lays what was changed in these roles over the document as it then stands, so that two
 * people can edit it.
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
      const now = await readUserNavConfig()
      const changed = Object.entries(edited).map(([role, entries]) => {
        const [before, current] = [stored, now].map((config) => allEntries(role, config))
        return [role, valueOver(ownChange(before, entries), current)]
      })
      const config = { ...now, ...Object.fromEntries(changed) }
      await apiPut(USER_NAV_PATH, { config }, { queue: false })
      setEdited((now) => (now === edited ? {} : now))
    },
    { quiet: true },
  )
  const setRole = (role: string, entries: ModuleEntry[]) =>
    setEdited({ ...edited, [role]: entries })

  return {
    /** Missing when it could not be read: nobody edits the defaults in its place. */
    config: stored && { ...stored, ...edited },
    loading: loading || refreshing,
    reload: refresh,
    setRole,
    resetRole: (role: string) =>
      setRole(
        role,
        defaultModules(role).map((id) => ({ id, visible: true })),
      ),
    saving: saving.running,
    save: saving.run,
  }
}
