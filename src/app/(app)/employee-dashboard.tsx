export { EmployeeDashboardScreen as default } from '@/features/workspace/dashboard/employee-dashboard-screen'
