export { AdminInvestorRequestsScreen as default } from '@/features/investor-portal/requests/admin-investor-requests-screen'
