/*
 * Fills a StatePanel in the primary tone for a place that has nothing to show, with an optional
 * button.
 */
import { Button } from '../button'
import type { IconName } from '../icon'
import { StatePanel } from './state-panel'

type EmptyStateProps = {
  icon?: IconName
  emoji?: string
  title: string
  description?: string
  actionLabel?: string
  onAction?: () => void
}

export function EmptyState({
  icon = 'inbox',
  emoji,
  title,
  description,
  actionLabel,
  onAction,
}: EmptyStateProps) {
  // The button needs both a label and a handler; with only one of them it is left out.
  return (
    <StatePanel icon={icon} emoji={emoji} tone="primary" title={title} description={description}>
      {actionLabel && onAction ? <Button label={actionLabel} onPress={onAction} /> : null}
    </StatePanel>
  )
}
