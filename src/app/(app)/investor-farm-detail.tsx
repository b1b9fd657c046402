export { InvestorFarmDetailScreen as default } from '@/features/investor-portal/farm/investor-farm-detail-screen'
