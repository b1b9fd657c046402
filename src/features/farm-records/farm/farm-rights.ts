import { isAdminLike, isCustomerRole, PLANNER_ROLES } from '@/lib/roles'

export const FARM_MANAGE_ROLES: readonly string[] = [
  'admin',
  'super_admin',
  'branch_manager',
  'engineer',
  'farm_manager',
  'field_supervisor',
]
/** Those who enter a farm's records, but don't manage it. */
export const FARM_RECORD_ROLES: readonly string[] = ['employee']
/** The roles that enter what happens on a farm, such as its daily records, animals and phases. */
export const FARM_WORK_ROLES: readonly string[] = [...FARM_MANAGE_ROLES, ...FARM_RECORD_ROLES]

/** What a person may do on a farm; without a role, only look. */
export function farmRights(role: string | null | undefined) {
  return {
    canManage: FARM_MANAGE_ROLES.includes(role ?? ''),
    /** Employees only: managers have `canManage`. */
    canAddRecords: FARM_RECORD_ROLES.includes(role ?? ''),
    canEdit: FARM_WORK_ROLES.includes(role ?? ''),
    canEditCare: PLANNER_ROLES.some((planner) => planner === role),
    canConfigure: isAdminLike(role),
    /** Investors and clients. Others may lack all rights too. */
    isReadOnly: isCustomerRole(role),
  }
}

export type FarmRights = ReturnType<typeof farmRights>
