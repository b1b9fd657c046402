import { useAuth } from '@/lib/session'
import { useMayManage } from '@/lib/use-may-manage'
import { EMPLOYEE_VIEW_ROLES } from './asset-rights'

export function useAssetRights() {
  const { role } = useAuth()
  const isEmployeeView = EMPLOYEE_VIEW_ROLES.includes(role ?? '')
  return {
    isEmployeeView,
    canEdit: useMayManage(),
    /** May report on the things that are assigned to them. */
    canReport: useMayManage(EMPLOYEE_VIEW_ROLES),
  }
}
