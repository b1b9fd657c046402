/*
 * Joins city and region, skipping an empty one; without both, a dash.
 */
import type { Farm } from '../records/farm'

export const farmPlace = ({ city, region }: Pick<Farm, 'city' | 'region'>) =>
  [city, region].filter(Boolean).join(' - ') || '—'
