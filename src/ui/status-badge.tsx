import type { ComponentProps } from 'react'
import type { Option } from '@/lib/labels'
import { Badge } from './badge'

type BadgeProps = ComponentProps<typeof Badge>

export type Status = Pick<BadgeProps, 'label' | 'variant' | 'color' | 'icon'>

/** How each stored status reads and looks, in the order in which they are offered. */
export type StatusTable = Record<string, Status>

/** A status that the table lacks shows as it is stored. */
export const statusOf = (table: StatusTable, status: string | null | undefined): Status =>
  status && Object.hasOwn(table, status) ? table[status]! : { label: status || '—' }

export const labelsOf = (table: StatusTable) =>
  Object.fromEntries(Object.entries(table).map(([value, { label }]) => [value, label]))

export const statusOptions = (table: StatusTable): Option[] =>
  Object.entries(table).map(([value, { label }]) => ({ value, label }))

type StatusBadgeProps = Pick<BadgeProps, 'size' | 'style'> & {
  of: StatusTable
  status: string | null | undefined
}

export const StatusBadge = ({ of, status, size = 'sm', style }: StatusBadgeProps) =>
  status ? <Badge {...statusOf(of, status)} size={size} style={style} /> : null
