import type { useValidity } from '@/ui/use-validity'
import type { NewFarm } from '../records/farm'
import type { CreateFarm } from '../records/use-farm-writes'

/** Both ways of adding a farm open the same way. */
export type FarmFlowProps = {
  visible: boolean
  onClose: () => void
  /** Called once the farm is booked or waits on the phone; a notice says what is left to do. */
  onSuccess: (notice?: string) => void
  onCreateFarm: CreateFarm
  /** A farm that was entered before, to be put right and saved anew. */
  entered?: NewFarm
}

export type FieldsProps = {
  /** Told which date is unfinished. */
  report: ReturnType<typeof useValidity>['report']
}
