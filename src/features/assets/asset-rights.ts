/** These see only what was assigned to them, and no prices. */
export const EMPLOYEE_VIEW_ROLES: readonly string[] = ['employee', 'field_supervisor']

/** What they may say of the state of an asset that they hold. */
export const EMPLOYEE_ASSET_STATUSES: readonly string[] = [
  'available',
  'in_use',
  'under_maintenance',
]
