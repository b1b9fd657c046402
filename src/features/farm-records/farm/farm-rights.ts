import { isAdminLike } from '@/lib/roles'

export const FARM_MANAGE_ROLES: readonly string[] = [
  'admin',
  'super_admin',
  'branch_manager',
  'engineer',
  'farm_manager',
  'field_supervisor',
]
export const FARM_RECORD_ROLES: readonly string[] = ['employee']

/** What a person may do on a farm. Nobody signed in, or a role without rights, may only look. */
export function farmRights(role: string | null | undefined) {
  const canManage = FARM_MANAGE_ROLES.includes(role ?? '')
  const canAddRecords = FARM_RECORD_ROLES.includes(role ?? '')
  const canConfigure = isAdminLike(role)
  return {
    canManage,
    canAddRecords,
    canEdit: canManage || canAddRecords,
    canEditCare: canConfigure || role === 'field_supervisor',
    canConfigure,
    /** An investor or client looks at the farm from outside. */
    isReadOnly: role === 'investor' || role === 'client',
  }
}

export type FarmRights = ReturnType<typeof farmRights>
