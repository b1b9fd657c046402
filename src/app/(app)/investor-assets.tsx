export { InvestorAssetsScreen as default } from '@/features/investor-portal/assets/investor-assets-screen'
