import { Text } from '@/ui/text'
import type { Sums } from './shown-sums'

const NO_GENERAL_ENTRIES = 'لا يشمل صافي الربح القيود العامة للمزرعة'

/** Tells what a net leaves out, and why it is not the revenue less the costs that stand beside it. */
export function NetNote({ revenue, costs, net }: Sums) {
  if (net == null) return null
  const isPartial = Math.abs((revenue ?? 0) - (costs ?? 0) - net) >= 1
  return (
    <Text size={12} color="mutedForeground">
      {isPartial
        ? `${NO_GENERAL_ENTRIES}، ويشمل المشاريع التي تظهر إيراداتها وتكاليفها وأرباحها فقط.`
        : `${NO_GENERAL_ENTRIES}.`}
    </Text>
  )
}
