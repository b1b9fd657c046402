export { useFarmSummary } from './farm-summary'
export { GeneralFarmEntryButtons } from './general-entry'
export { MoneyCard } from './money-card'
export { FinanceSummaryTab } from './summary/finance-summary-tab'
