/*
 * Checks both readings of a type side by side: fish count as a herd in daily records but as a crop
 * in production.
 */
import { getCategory, getProjectRecordCategory } from './record-category'

test.each([
  ['cows', 'livestock', 'livestock'],
  ['turkey', 'poultry', 'poultry'],
  ['fish', 'livestock', 'plant'],
  ['greenhouse', 'greenhouse', 'plant'],
  ['thyme', 'plant', 'plant'],
  // The catalogue lacks these.
  ['Goats', 'livestock', 'livestock'],
  ['honey_house', 'apiary', 'apiary'],
  ['plastic_houses', 'plant', 'plant'],
  [null, 'plant', 'plant'],
])(
  'a project of %s has the daily records of %s and the production of %s',
  (type, ...categories) => {
    // The order matters: daily records first, then production.
    expect([getCategory(type), getProjectRecordCategory(type)]).toEqual(categories)
  },
)
