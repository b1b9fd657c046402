import { isCustomerRole } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { useSupportMode } from '@/lib/support-mode'
import { transitionsOf } from './contract-rules'

/** What the person may do with contracts. In support mode nobody can change them. */
export function useContractRights() {
  const { role } = useAuth()
  const mayWrite = !useSupportMode().isSupportMode && !!role
  const isClientView = isCustomerRole(role)
  return {
    role,
    isClientView,
    canMutate: mayWrite && !isClientView,
    transitionsFrom: (status: string) => (mayWrite ? transitionsOf(role, status) : []),
    mayUploadTo: (status: string) => mayWrite && !(isClientView && status === 'draft'),
  }
}
