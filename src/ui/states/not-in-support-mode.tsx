import { SUBSCRIBERS_OWN } from '@/lib/subscribers-farm'
import { EmptyState } from './empty-state'

/** Shown in place of data from tables, which in support mode would be the operator's own. */
export const NotInSupportMode = () => (
  <EmptyState icon="eye-off" title="لا يمكن العرض في وضع الدعم" description={SUBSCRIBERS_OWN} />
)
