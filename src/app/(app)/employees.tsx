export { EmployeesScreen as default } from '@/features/employees/employees-screen'
