import type { Amount } from '@/lib/amount'
import { apiGet } from '@/lib/api'
import { useRecord } from '@/lib/records'

export type FarmEquipment = {
  id: string
  name: string
  status: string
  /** In the farm's currency; null when none was recorded. */
  price: Amount
  /** Who runs it, as text; the assigned employee comes before. */
  operator?: string | null
  assigned_employee_name?: string | null
}

export const useFarmEquipment = (farmId: string) =>
  useRecord({
    key: ['farm-equipment', farmId],
    read: async () => {
      const answer = await apiGet<{ data?: FarmEquipment[] }>(`/farms/${farmId}/equipment`)
      return answer.data ?? []
    },
    offlineCopy: { key: `farm:${farmId}:equipment`, seconds: 7200 },
  })
