/*
 * Picks a project's emoji by its exact type, then by name pattern, then a plant.
 */
import { PROJECT_TYPE_ICONS } from './project-types'

/** For types that `project-types.ts` lacks. The first match counts. */
const BY_NAME: [RegExp, string][] = [
  [/tree|fruit|^(palm|almond|apple|olives?|grape|citrus|dates)$/, '🌳'],
  [/sheep/, '🐑'],
  [/goat/, '🐐'],
  [/camel/, '🐪'],
  [/cattle|cow/, '🐄'],
  [/^(livestock|horses|rabbits?)$/, '🐾'],
  [/chicken|poultry|duck|^(turkeys?|ostrich|quail)$/, '🐓'],
  [/apiar|bee|honey/, '🐝'],
]

/**
 * Only the patterns ignore case: 'Sheep_Flock' is tested as 'sheep_flock' and gives the sheep.
 */
export const getProjectEmoji = (type: string | null | undefined) =>
  PROJECT_TYPE_ICONS[type ?? ''] ??
  BY_NAME.find(([name]) => name.test(type?.toLowerCase() ?? ''))?.[1] ??
  '🌿'
