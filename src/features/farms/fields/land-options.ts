/*
 * Turns the soil and water label tables into value and label options, so forms and detail cards
 * share their wording.
 */
import { SOIL_TYPE_LABELS, WATER_SOURCE_LABELS } from '../vocabulary/farm-labels'

const optionsOf = (labels: Record<string, string>) =>
  Object.entries(labels).map(([value, label]) => ({ value, label }))

export const SOIL_TYPE_OPTIONS = optionsOf(SOIL_TYPE_LABELS)
export const WATER_SOURCE_OPTIONS = optionsOf(WATER_SOURCE_LABELS)
