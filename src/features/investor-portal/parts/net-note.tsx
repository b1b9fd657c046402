import { Text } from '@/ui/text'
import type { Sums } from '../shown-sums'

const LEFT_OUT = 'لا يشمل صافي الربح القيود العامة للمزرعة ولا الخدمات والصيانة والتأسيس'

type NetNoteProps = Sums & {
  /** The server worked out the net, and doesn't send what went into it. */
  isNetFromServer?: boolean
}

/** Says what the net leaves out, or why it is not the shown revenue less the shown costs. */
export function NetNote({ revenue, costs, net, isNetFromServer }: NetNoteProps) {
  if (net == null) return null
  const isPartial = Math.abs((revenue ?? 0) - (costs ?? 0) - net) >= 1
  if (isNetFromServer && !isPartial) return null
  return (
    <Text size={12} color="mutedForeground">
      {isNetFromServer
        ? 'ليس صافي الربح الفرق بين المبالغ المعروضة، فبعضها لا يُعرض أو لا يدخل في حسابه.'
        : isPartial
          ? `${LEFT_OUT}، ويشمل المشاريع التي تظهر إيراداتها وتكاليفها وأرباحها فقط.`
          : `${LEFT_OUT}.`}
    </Text>
  )
}
