import { isAdminLike } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { useSupportMode } from '@/lib/support-mode'
import { EMPLOYEE_VIEW_ROLES } from './asset-rights'

export function useAssetRights() {
  const { role } = useAuth()
  const { isSupportMode } = useSupportMode()
  const isEmployeeView = EMPLOYEE_VIEW_ROLES.includes(role ?? '')
  return {
    isEmployeeView,
    canEdit: isAdminLike(role) && !isSupportMode,
    /** May say how the things in their own hands are doing. */
    canReport: isEmployeeView && !isSupportMode,
  }
}
