import { type Amount, amountOf } from '@/lib/amount'
import { apiGet } from '@/lib/api'
import { useRecord } from '@/lib/records'

type SummaryAnswer = {
  total_revenue?: Amount
  total_costs?: Amount
  net_profit?: Amount
  total_records?: number | null
} | null

/** What the farm's daily records add up to, as the server counts them. */
export const useFarmSummary = (farmId: string) =>
  useRecord({
    key: ['farm-summary', farmId],
    read: async () => {
      const answer = await apiGet<SummaryAnswer>(`/farm-history/${farmId}/summary`)
      return (
        answer && {
          revenue: amountOf(answer.total_revenue),
          costs: amountOf(answer.total_costs),
          net: amountOf(answer.net_profit),
          records: answer.total_records ?? 0,
        }
      )
    },
  })
