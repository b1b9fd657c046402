export { EmployeeDashboardScreen as default } from '@/features/employee-portal/dashboard/employee-dashboard-screen'
