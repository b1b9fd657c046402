import { isAdminLike } from './roles'
import { useAuth } from './session'
import { useSupportMode } from './support-mode'

/** Whether the person adds, changes and archives the company's records; support mode only looks. */
export function useMayManage() {
  const { role } = useAuth()
  return !useSupportMode().isSupportMode && isAdminLike(role)
}
