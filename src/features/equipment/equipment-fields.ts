/** What people enter about equipment. A change sends it all, because the server replaces it all. */
export const EQUIPMENT_FIELDS = [
  'name',
  'type',
  'model',
  'serial_number',
  'status',
  'price',
  'operator',
  'assigned_employee_id',
  'notes',
] as const
