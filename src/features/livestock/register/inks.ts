import type { StatusTable } from '@/ui/status-badge'

/** The colours by which the registers tell states and figures apart. */
export const INKS = {
  green: '#16a34a',
  amber: '#d97706',
  red: '#dc2626',
  purple: '#9333ea',
  violet: '#7c3aed',
  sky: '#0284c7',
  blue: '#1d4ed8',
  cyan: '#0891b2',
  rose: '#be123c',
  grey: '#6b7280',
}

/** States as chips of a form, each in its own colour. */
export const inkedOptions = (states: StatusTable) =>
  Object.entries(states).map(([value, state]) => ({ value, ...state }))
