import { ADMIN_LIKE_ROLES, type StoredRole } from './roles'
import { useAuth } from './session'
import { useSupportMode } from './support-mode'

/** Whether the person has one of these roles. False in support mode, which only reads. */
export function useMayManage(roles: readonly StoredRole[] = ADMIN_LIKE_ROLES) {
  const { role } = useAuth()
  return !useSupportMode().isSupportMode && roles.includes(role)
}
