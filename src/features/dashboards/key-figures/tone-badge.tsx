import { Badge } from '@/ui/badge'

type ToneBadgeProps = {
  label: string
  tone: 'success' | 'warning' | 'danger' | 'muted'
  size?: 'sm' | 'md'
}

/** `warning` is dark yellow here, because its usual orange looks like the red of `danger`. */
export const ToneBadge = ({ tone, ...badge }: ToneBadgeProps) =>
  tone === 'warning' ? (
    <Badge {...badge} color="#856404" style={{ backgroundColor: '#fff3cd' }} />
  ) : (
    <Badge {...badge} variant={tone} />
  )
