import { ADMIN_LIKE_ROLES, type StoredRole } from './roles'
import { useAuth } from './session'
import { useSupportMode } from './support-mode'

/** Whether the person may write what is these roles' to write; support mode only looks. */
export function useMayManage(roles: readonly StoredRole[] = ADMIN_LIKE_ROLES) {
  const { role } = useAuth()
  return !useSupportMode().isSupportMode && roles.includes(role)
}
