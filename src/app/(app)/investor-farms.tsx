export { InvestorFarmsScreen as default } from '@/features/investor-portal/farm-list/investor-farms-screen'
