import { Text } from '@/ui/text'
import type { Sums } from '../shown-sums'

const LEFT_OUT = 'لا يشمل صافي الربح القيود العامة للمزرعة ولا الخدمات والصيانة والتأسيس'

type NetNoteProps = Sums & {
  /** What goes into the net, the server alone knows. */
  isOfServer?: boolean
}

/** Tells what a net leaves out, and why it is not the revenue less the costs that stand beside it. */
export function NetNote({ revenue, costs, net, isOfServer }: NetNoteProps) {
  if (net == null) return null
  const isPartial = Math.abs((revenue ?? 0) - (costs ?? 0) - net) >= 1
  if (isOfServer && !isPartial) return null
  return (
    <Text size={12} color="mutedForeground">
      {isOfServer
        ? 'ليس صافي الربح الفرق بين المبالغ المعروضة، فبعضها لا يُعرض أو لا يدخل في حسابه.'
        : isPartial
          ? `${LEFT_OUT}، ويشمل المشاريع التي تظهر إيراداتها وتكاليفها وأرباحها فقط.`
          : `${LEFT_OUT}.`}
    </Text>
  )
}
