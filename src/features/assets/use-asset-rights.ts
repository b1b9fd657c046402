import { useAuth } from '@/lib/session'
import { useMayManage } from '@/lib/use-may-manage'
import { EMPLOYEE_VIEW_ROLES } from './asset-rights'

export function useAssetRights() {
  const { role } = useAuth()
  const isEmployeeView = EMPLOYEE_VIEW_ROLES.includes(role ?? '')
  return {
    isEmployeeView,
    canEdit: useMayManage(),
    /** May say how the things in their own hands are doing. */
    canReport: useMayManage(EMPLOYEE_VIEW_ROLES),
  }
}
