/*
 * Maps a person's role to the status changes they can make and to the type of the files they
 * upload, and builds the storage folder of a contract.
 */
import { isCustomerRole, type StoredRole } from '../../lib/roles'

type Transition = { status: string; label: string; isPrimary?: boolean }

const cancel = { status: 'cancelled', label: 'إلغاء' }

/**
 * Expired and cancelled have no entry, so `transitionsOf` gives an empty list for them.
 */
const CONTRACT_STAFF_TRANSITIONS: Record<string, readonly Transition[]> = {
  draft: [{ status: 'pending_signature', label: 'إرسال للتوقيع' }, cancel],
  pending_signature: [{ status: 'active', label: 'تأكيد التوقيع' }, cancel],
  active: [{ status: 'expired', label: 'إنهاء' }, cancel],
}

const CONTRACT_CLIENT_TRANSITIONS: Record<string, readonly Transition[]> = {
  pending_signature: [{ status: 'active', label: 'توقيع العقد', isPrimary: true }],
}

/** The next statuses that this role can give a contract. */
export const transitionsOf = (role: StoredRole, status: string) =>
  (isCustomerRole(role) ? CONTRACT_CLIENT_TRANSITIONS : CONTRACT_STAFF_TRANSITIONS)[status] ?? []

export const CONTRACT_FILES_BUCKET = 'contract-files'

/**
 * The closing slash keeps ids apart when used as a prefix: 'contracts/1/' doesn't match
 * 'contracts/12/'.
 */
export const contractFolder = (contractId: string) => `contracts/${contractId}/`

/** The `file_type` of a file that this role uploads. */
export const fileTypeOf = (role: StoredRole) =>
  isCustomerRole(role) ? 'signed_by_client' : 'uploaded_by_admin'
