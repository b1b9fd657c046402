import { PROJECT_TYPE_RECORDS, type ProductionType } from '../project/project-types'

/** As what a daily record is stored. Fish are fed and treated like a herd, so theirs are a herd's. */
export type DailyRecordCategory = Exclude<ProductionType, 'fish'>

type Type = string | null | undefined

/** For types that the catalogue lacks; the first that fits decides. */
const BY_NAME: [RegExp, ProductionType][] = [
  [/sheep|cattle|goat|camel|livestock|cows|horse|rabbit/, 'livestock'],
  [/fish|tilapia|salmon|shrimp|carp|tuna/, 'fish'],
  [/poultry|chicken|duck|turkey|ostrich|quail/, 'poultry'],
  [/apiary|bees|honey/, 'apiary'],
]

/** What a project's daily records tell. */
export function productionTypeOf(type: Type) {
  const key = (type ?? '').toLowerCase()
  return PROJECT_TYPE_RECORDS[key] ?? BY_NAME.find(([name]) => name.test(key))?.[1] ?? 'plant'
}

/** What a herd of these yields is weighed, and is no milk. */
export const isFish = (type: Type) => productionTypeOf(type) === 'fish'

export function getCategory(type: Type): DailyRecordCategory {
  const kind = productionTypeOf(type)
  return kind === 'fish' ? 'livestock' : kind
}
