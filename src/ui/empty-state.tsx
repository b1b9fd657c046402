import { Button } from './button'
import type { IconName } from './icon'
import { StatePanel } from './state-panel'

type EmptyStateProps = {
  icon?: IconName
  title: string
  description?: string
  actionLabel?: string
  onAction?: () => void
}

export function EmptyState({
  icon = 'inbox',
  title,
  description,
  actionLabel,
  onAction,
}: EmptyStateProps) {
  return (
    <StatePanel icon={icon} tone="primary" title={title} description={description}>
      {actionLabel && onAction ? <Button label={actionLabel} onPress={onAction} /> : null}
    </StatePanel>
  )
}
