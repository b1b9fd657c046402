import { PROJECT_TYPE_RECORDS, type ProductionType } from '../project/project-types'

/** The category of a daily record. That of fish is `livestock`, because they are fed and treated alike. */
export type DailyRecordCategory = Exclude<ProductionType, 'fish'>

type Type = string | null | undefined

/** For types that `project-types.ts` lacks. The first match counts. */
const BY_NAME: [RegExp, ProductionType][] = [
  [/sheep|cattle|goat|camel|livestock|cows|horse|rabbit/, 'livestock'],
  [/fish|tilapia|salmon|shrimp|carp|tuna/, 'fish'],
  [/poultry|chicken|duck|turkey|ostrich|quail/, 'poultry'],
  [/apiary|bees|honey/, 'apiary'],
]

/** What a project's daily records describe. */
export function productionTypeOf(type: Type) {
  const key = (type ?? '').toLowerCase()
  return PROJECT_TYPE_RECORDS[key] ?? BY_NAME.find(([name]) => name.test(key))?.[1] ?? 'plant'
}

/** The yield of fish is weighed in kilograms; other herds give litres of milk. */
export const isFish = (type: Type) => productionTypeOf(type) === 'fish'

export function getCategory(type: Type): DailyRecordCategory {
  const kind = productionTypeOf(type)
  return kind === 'fish' ? 'livestock' : kind
}
