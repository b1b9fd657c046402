export { AdminKPIScreen as default } from '@/features/dashboards/key-figures/admin-kpi-screen'
