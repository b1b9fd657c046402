import { Badge } from '@/ui/badge'

type ToneBadgeProps = {
  label: string
  tone: 'success' | 'warning' | 'danger' | 'muted'
  size?: 'sm' | 'md'
}

/** The middle one is a dark yellow, which can't be taken for the red of the worst. */
export const ToneBadge = ({ tone, ...badge }: ToneBadgeProps) =>
  tone === 'warning' ? (
    <Badge {...badge} color="#856404" style={{ backgroundColor: '#fff3cd' }} />
  ) : (
    <Badge {...badge} variant={tone} />
  )
