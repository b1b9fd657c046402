export { FinancialSummaryScreen as default } from '@/features/dashboards/money/financial-summary-screen'
