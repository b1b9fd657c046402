/*
 * Reads the company's financial summary and converts it, so that components get numbers and never
 * the server's texts. `useFinancialSummary` gives the reader to `useRecord`, together with an
 * offline copy and an error text.
 */
import { amountOf } from '@/lib/amount'
import { apiGet } from '@/lib/api'
import { useRecord } from '@/lib/records'

/**
 * Both the type and the conversion follow this list, so a name added here is typed and read at
 * once.
 */
const AMOUNTS = [
  'farm_project_revenue',
  'contract_revenue',
  'invoice_revenue',
  'total_revenue',
  'farm_project_costs',
  'services_cost',
  'maintenance_cost',
  'infra_cost',
  'phase_cost',
  'total_costs',
  'net_profit',
] as const

/** The company's money in dollars, except for `contract_revenue_by_currency`. */
export type FinancialSummary = Record<(typeof AMOUNTS)[number], number> & {
  contract_revenue_by_currency: [code: string, amount: number][]
}

/** The server sends its amounts as texts. */
async function readFinancialSummary() {
  const answer = await apiGet<Record<string, unknown>>('/dashboard/financial-summary')
  // If the field is missing or null, the list is empty, and the screen shows `contract_revenue`
  // instead.
  const byCurrency = Object.entries(answer.contract_revenue_by_currency ?? {})
  return {
    ...Object.fromEntries(AMOUNTS.map((name) => [name, amountOf(answer[name])])),
    contract_revenue_by_currency: byCurrency.map(([code, amount]) => [code, amountOf(amount)]),
  } as FinancialSummary
}

export const useFinancialSummary = () =>
  useRecord({
    key: ['financial-summary'],
    read: readFinancialSummary,
    offlineCopy: { key: 'financial_summary', seconds: 1800 },
    fallback: 'حدث خطأ في تحميل الملخص المالي',
  })
