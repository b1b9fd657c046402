export { InvestorRequestsScreen as default } from '@/features/investor-portal/requests/investor-requests-screen'
