/**
 * Hex colours by stored equipment status; an unlisted key gives undefined.
 */
export const EQUIPMENT_STATUS_COLORS: Record<string, string> = {
  available: '#16a34a',
  in_use: '#2563eb',
  under_maintenance: '#d97706',
  damaged: '#dc2626',
  retired: '#64748b',
}
