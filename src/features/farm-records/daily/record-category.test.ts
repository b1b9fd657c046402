/*
 * Checks both classifications of a project type in one table. They differ for fish alone; `Goats`
 * shows that capitals are ignored, and a project without a type counts as `plant`.
 */
import { getCategory, productionTypeOf } from './record-category'

test.each([
  ['cows', 'livestock', 'livestock'],
  ['turkey', 'poultry', 'poultry'],
  ['fish', 'fish', 'livestock'],
  ['greenhouse', 'greenhouse', 'greenhouse'],
  ['thyme', 'plant', 'plant'],
  // `project-types.ts` lacks these.
  ['Goats', 'livestock', 'livestock'],
  ['honey_house', 'apiary', 'apiary'],
  ['plastic_houses', 'plant', 'plant'],
  [null, 'plant', 'plant'],
])('a project of %s has the daily records of %s, stored as those of %s', (type, ...categories) => {
  expect([productionTypeOf(type), getCategory(type)]).toEqual(categories)
})
