/** What people enter about a piece of equipment. A change sends all of it. */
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
