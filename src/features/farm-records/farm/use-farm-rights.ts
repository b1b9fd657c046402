import { useAuth } from '@/lib/session'
import { useSupportMode } from '@/lib/support-mode'
import { farmRights } from './farm-rights'
import { type FarmProject, shownFigures } from '../project/project'

/**
 * What the person at the phone may do on a farm. In support mode they only look. `defaultRole`
 * counts while they have no role.
 */
export function useFarmRights(defaultRole?: string) {
  const rights = farmRights(useAuth().role ?? defaultRole)
  return useSupportMode().isSupportMode
    ? { ...farmRights(null), isReadOnly: rights.isReadOnly }
    : rights
}

/** Which of a project's money the person at the phone may see. */
export const useShownMoney = (project: Partial<FarmProject>) =>
  shownFigures(project, useFarmRights().isReadOnly)
