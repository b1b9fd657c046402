import { EmptyState } from './empty-state'

/** Shown in place of a screen that is not for this person's role. */
export const NotAllowed = ({ description }: { description?: string }) => (
  <EmptyState icon="lock" title="غير مصرح" description={description} />
)
