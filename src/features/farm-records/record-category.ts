/** Decides what a project's daily records tell: milk and births, eggs, hives, or crops. */
export type DailyRecordCategory =
  'livestock' | 'poultry' | 'apiary' | 'hydroponic' | 'nursery' | 'greenhouse' | 'plant'

export type ProductionClass = 'livestock' | 'poultry' | 'apiary' | 'plant'

const HERDS = /sheep|cattle|goat|camel|livestock|cows|horse|rabbit/i
const FISH = /fish|tilapia|salmon|shrimp|carp|tuna/i
const BIRDS = /poultry|chicken|duck|turkey|ostrich|quail/i
const BEES = /apiary|bees|honey/i

/** What a herd of these yields is weighed, and is no milk. */
export const isFish = (type: string | null | undefined) => FISH.test(type ?? '')

/** How a project's production is shown. Fish are weighed like a crop. */
export function getProjectRecordCategory(type: string | null | undefined): ProductionClass {
  if (HERDS.test(type ?? '')) return 'livestock'
  if (BIRDS.test(type ?? '')) return 'poultry'
  return BEES.test(type ?? '') ? 'apiary' : 'plant'
}

/** Fish are fed and treated like a herd. */
export function getCategory(type: string | null | undefined): DailyRecordCategory {
  const key = (type ?? '').toLowerCase()
  if (isFish(key)) return 'livestock'
  if (key === 'hydroponic' || key === 'nursery' || key === 'greenhouse') return key
  return getProjectRecordCategory(key)
}
