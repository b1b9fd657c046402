import { useProjectSummaries } from '@/features/farm-records'
import { FailureLine } from '@/ui/states/failure-line'

/** Says that herds show only their last count, because what the records add to it can't be read. */
export function MissingTotals({ farmId }: { farmId: string }) {
  const { error, refresh } = useProjectSummaries(farmId)
  return <FailureLine text={error && 'تعذّر تحميل ملخص السجلات اليومية'} onRetry={refresh} />
}
