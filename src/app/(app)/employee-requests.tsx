export { EmployeeRequestsScreen as default } from '@/features/employees/notes/employee-requests-screen'
