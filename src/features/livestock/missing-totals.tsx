import { useProjectSummaries } from '@/features/farm-records'
import { FailureLine } from '@/ui/states/failure-line'

/** Says that herds show only their last count, because the records' totals could not be loaded. */
export function MissingTotals({ farmId }: { farmId: string }) {
  const { error, refresh } = useProjectSummaries(farmId)
  return <FailureLine text={error && 'تعذّر تحميل ملخص السجلات اليومية'} onRetry={refresh} />
}
