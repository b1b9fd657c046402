import { Text } from '@/ui/text'
import type { Sums } from './shown-sums'

/** Tells why a net is not the revenue less the costs that stand beside it. */
export const NetNote = ({ revenue, costs, net }: Sums) =>
  net != null && Math.abs((revenue ?? 0) - (costs ?? 0) - net) >= 1 ? (
    <Text size={12} color="mutedForeground">
      يشمل صافي الربح المشاريع التي تظهر إيراداتها وتكاليفها وأرباحها فقط.
    </Text>
  ) : null
