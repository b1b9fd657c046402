import type { StatusTable } from '@/ui/status-badge'

/** States as chips of a form, each in its own colour. */
export const coloredOptions = (states: StatusTable) =>
  Object.entries(states).map(([value, state]) => ({ value, ...state }))
