/** These roles see only their own assets, and no prices. */
export const EMPLOYEE_VIEW_ROLES: readonly string[] = ['employee', 'field_supervisor']

/** The statuses that they may give to their own assets. */
export const EMPLOYEE_ASSET_STATUSES: readonly string[] = [
  'available',
  'in_use',
  'under_maintenance',
]
