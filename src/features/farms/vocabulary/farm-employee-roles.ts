/** How an employee is attached to a farm, in the order in which the roles are offered. */
export const FARM_EMPLOYEE_ROLE_OPTIONS = [
  { value: 'establish_manager', label: 'مسؤول تأسيس' },
  { value: 'manage_manager', label: 'مسؤول إدارة' },
  { value: 'supervisor', label: 'مشرف متابعة' },
  { value: 'task_executor', label: 'منفذ مهام' },
]

export const FARM_EMPLOYEE_ROLE_LABELS: Record<string, string> = Object.fromEntries(
  FARM_EMPLOYEE_ROLE_OPTIONS.map(({ value, label }) => [value, label]),
)
