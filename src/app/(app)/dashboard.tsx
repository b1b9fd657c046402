export { DashboardScreen as default } from '@/features/dashboards/home/dashboard-screen'
