export { FarmProgressCard } from './portfolio/farm-progress-card'
export {
  INVESTOR_DASHBOARD_EMPTY,
  type InvestorDashboard,
  useInvestorDashboard,
} from './portfolio/investor-dashboard'
export { InvestorDashboardWidgets } from './portfolio/investor-dashboard-widgets'
export { sumKnown } from './shown-sums'
