import { PROJECT_TYPE_RECORDS, type RecordsKind } from './project-types'

/** Decides what a project's daily records tell. Fish are fed and treated like a herd. */
export type DailyRecordCategory = Exclude<RecordsKind, 'fish'>

export type ProductionClass = 'livestock' | 'poultry' | 'apiary' | 'plant'

type Type = string | null | undefined

/** For types that the catalogue lacks; the first that fits decides. */
const BY_NAME: [RegExp, RecordsKind][] = [
  [/sheep|cattle|goat|camel|livestock|cows|horse|rabbit/, 'livestock'],
  [/fish|tilapia|salmon|shrimp|carp|tuna/, 'fish'],
  [/poultry|chicken|duck|turkey|ostrich|quail/, 'poultry'],
  [/apiary|bees|honey/, 'apiary'],
]

function kindOf(type: Type) {
  const key = (type ?? '').toLowerCase()
  return PROJECT_TYPE_RECORDS[key] ?? BY_NAME.find(([name]) => name.test(key))?.[1] ?? 'plant'
}

/** What a herd of these yields is weighed, and is no milk. */
export const isFish = (type: Type) => kindOf(type) === 'fish'

/** How a project's production is shown. Fish are weighed like a crop. */
export function getProjectRecordCategory(type: Type): ProductionClass {
  const kind = kindOf(type)
  return kind === 'livestock' || kind === 'poultry' || kind === 'apiary' ? kind : 'plant'
}

export function getCategory(type: Type): DailyRecordCategory {
  const kind = kindOf(type)
  return kind === 'fish' ? 'livestock' : kind
}
