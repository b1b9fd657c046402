import { SUBSCRIBERS_OWN } from '@/lib/subscribers-farm'
import { EmptyState } from './empty-state'

/** Stands in place of what is read from tables: in support mode they answer for the operator. */
export const NotInSupportMode = () => (
  <EmptyState icon="eye-off" title="لا يمكن العرض في وضع الدعم" description={SUBSCRIBERS_OWN} />
)
