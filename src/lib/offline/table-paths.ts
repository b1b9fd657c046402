/** The REST path that a change to a table is sent to; none for one that goes to the table itself. */
export function getApiPath(
  table: string,
  operation: string,
  recordId: string,
  farmId: string | null,
): string | null {
  const farm = farmId ?? recordId
  switch (`${table} ${operation}`) {
    case 'monthly_care_tasks update':
    case 'monthly_care_tasks delete':
      return `/care-tasks/${recordId}`
    case 'farms update':
      return `/farms/${recordId}`
    case 'farm_phases update':
      return `/farms/${farm}/phases/${recordId}`
    case 'farm_infrastructure update':
      return `/farms/${farm}/infrastructure/${recordId}`
    default:
      return null
  }
}
