export { DashboardDetailScreen as default } from '@/features/dashboards/dashboard-detail-screen'
